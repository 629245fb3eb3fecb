import { NavigationContext, useIsFocused } from '@react-navigation/native';
import { type ReactNode, useCallback, useContext, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../store/storeTypes';

/** Whether the page around is the one on view. A page that no navigator holds always is. */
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
 * What the page around shows of the state. Behind another page it keeps what it showed last: nobody sees it, and
 * drawing it anew takes the phone's time from the page on view.
 */
export function useSelectorOnView<Value>(select: (state: RootState) => Value): Value {
  const isOnView = usePageFocus();
  return useSelector(select, (shown, next) => !isOnView || shown === next);
}

/**
 * Stands around a page that stays open behind others. Without this, the page could be seen and tabbed into in a
 * browser.
 */
export function HiddenUnlessFocused({ children }: { children: ReactNode }) {
  return <View style={[styles.page, !useIsFocused() && styles.hidden]}>{children}</View>;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { display: 'none' },
});
