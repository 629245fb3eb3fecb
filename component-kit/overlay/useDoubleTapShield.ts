import { useLayoutEffect, useRef, useState } from 'react';

/** From the first touch of a double tap to the last moment at which the second one begins. */
const doubleTapTime = 400;

/**
 * Some drivers tap everything twice. The second touch is meant for what they saw at the first: when a layer came
 * or went in between, it must neither close the new layer nor press what lay beneath the old one.
 */
export function useDoubleTapShield(layers: string) {
  const lastTouch = useRef(Number.NEGATIVE_INFINITY);
  const [isShielded, setShielded] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the layers counts
  useLayoutEffect(() => {
    const rest = lastTouch.current + doubleTapTime - performance.now();
    if (rest <= 0) return;
    setShielded(true);
    const timer = setTimeout(() => setShielded(false), rest);
    return () => {
      clearTimeout(timer);
      setShielded(false);
    };
  }, [layers]);

  /** Sees every touch and takes none. */
  const onStartShouldSetResponderCapture = () => {
    lastTouch.current = performance.now();
    return false;
  };
  return { isShielded, touchHandlers: { onStartShouldSetResponderCapture } };
}
