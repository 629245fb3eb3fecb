import { NavigationContext } from '@react-navigation/native';
import { memo, type ReactNode, useContext, useMemo } from 'react';
import { Provider, useStore } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { PageIds } from './PageIds';
import { usePageFocus } from './usePageFocus';

/**
 * Keeps changes of the state from its children while their page is covered. Pages stay open beneath each other and
 * beneath the workflow, and each of their many rows would check the state at every answer and every position. The
 * children must not show a dialog that the state has to close.
 */
export function RestsWhileCovered({ children }: { children: ReactNode }) {
  const store = useStore<RootState>();
  const page = useContext(NavigationContext);
  const restingStore = useMemo(
    () =>
      page && {
        ...store,
        subscribe(listener: () => void) {
          const tell = () => {
            // The page loses its focus only when the workflow is drawn already.
            const isAtQuestions = store.getState().mainNavigation.visiblePageId === PageIds.QuestionPath;
            if (!isAtQuestions && page.isFocused()) listener();
          };
          const stops = [store.subscribe(tell), page.addListener('focus', tell)];
          return () => {
            for (const stop of stops) stop();
          };
        },
      },
    [store, page],
  );
  return (
    <Provider store={restingStore ?? store}>
      <AsLastSeen isOnView={usePageFocus()}>{children}</AsLastSeen>
    </Provider>
  );
}

const AsLastSeen = memo(
  ({ children }: { children: ReactNode; isOnView: boolean }) => children,
  (_, { isOnView }) => !isOnView,
);
