import { NavigationContext, useIsFocused } from '@react-navigation/native';
import { type ReactNode, useCallback, useContext, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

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

/** Stands around a page that stays open behind others. In a browser it could be seen and tabbed into there. */
export function HiddenUnlessFocused({ children }: { children: ReactNode }) {
  return <View style={[styles.page, !useIsFocused() && styles.hidden]}>{children}</View>;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { display: 'none' },
});
