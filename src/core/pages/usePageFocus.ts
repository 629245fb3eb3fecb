import { NavigationContext } from '@react-navigation/native';
import { useCallback, useContext, useSyncExternalStore } from 'react';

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
