import { NavigationContext, useIsFocused } from '@react-navigation/native';
import { type ReactNode, useCallback, useContext, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../store/storeTypes';

/** Whether the surrounding page is on view. Outside of a navigator it always is. */
export function usePageFocus(): boolean {
  const page = useContext(NavigationContext);
  const follow = useCallback(
    (onChange: () => void) => {
      const stops = [page?.addListener('focus', onChange), page?.addListener('blur', onChange)];
      return () => {
        for (const stop of stops) stop?.();
      };
    },
    [page],
  );
  return useSyncExternalStore(follow, () => page?.isFocused() ?? true);
}

/**
 * Selects from the state for the surrounding page. Behind another page it keeps the last value: nobody sees the page,
 * and drawing it anew takes the phone's time from the one on view.
 */
export function useSelectorOnView<Value>(select: (state: RootState) => Value): Value {
  const isOnView = usePageFocus();
  return useSelector(select, (shown, next) => !isOnView || shown === next);
}

/** Hides a page that stays open behind others. In a browser it could otherwise be seen and tabbed into. */
export function HiddenUnlessFocused({ children }: { children: ReactNode }) {
  return <View style={[styles.page, !useIsFocused() && styles.hidden]}>{children}</View>;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { display: 'none' },
});
