import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useRef } from 'react';

/** Calls it each time the driver comes back to the page, but not when the page first opens. */
export function useRefreshOnFocus(refresh: () => void): void {
  const isFirst = useRef(true);
  useFocusEffect(
    useCallback(() => {
      if (!isFirst.current) refresh();
      isFirst.current = false;
    }, [refresh]),
  );
}
