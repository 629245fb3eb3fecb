import { useCallback, useLayoutEffect, useRef } from 'react';

/** Gives the same function at every drawing. It calls the `callback` that was given last. */
export function useLatest<Arguments extends unknown[], Result>(
  callback: (...args: Arguments) => Result,
): (...args: Arguments) => Result {
  const latest = useRef(callback);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  return useCallback((...args: Arguments) => latest.current(...args), []);
}
