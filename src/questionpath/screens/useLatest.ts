import { useCallback, useLayoutEffect, useRef } from 'react';

/** The same function at every drawing, which does what the last one given does. */
export function useLatest<Arguments extends unknown[], Result>(
  callback: (...args: Arguments) => Result,
): (...args: Arguments) => Result {
  const latest = useRef(callback);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  return useCallback((...args: Arguments) => latest.current(...args), []);
}
