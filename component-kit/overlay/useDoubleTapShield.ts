import { useLayoutEffect, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** From the first touch of a double tap to the last moment at which the second one begins. */
const doubleTapTime = 400;

/** How far the second touch may be from the first. */
const reach = 48;

/**
 * Some drivers tap everything twice. The second touch is meant for what they saw at the first: when a layer came
 * or went in between, it must neither close the new layer nor press what lay beneath the old one. Only the height of
 * the first touch is shielded, since who is quick presses something else by then.
 */
export function useDoubleTapShield(layers: string) {
  const lastTouch = useRef({ time: Number.NEGATIVE_INFINITY, y: 0 });
  const [shield, setShield] = useState<{ top: number; height: number }>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the layers counts
  useLayoutEffect(() => {
    const { time, y } = lastTouch.current;
    const rest = time + doubleTapTime - performance.now();
    if (rest <= 0) return;
    setShield({ top: y - reach, height: 2 * reach });
    const timer = setTimeout(() => setShield(undefined), rest);
    return () => {
      clearTimeout(timer);
      setShield(undefined);
    };
  }, [layers]);

  /** Sees every touch and takes none. */
  const onStartShouldSetResponderCapture = ({ nativeEvent }: GestureResponderEvent) => {
    lastTouch.current = { time: performance.now(), y: nativeEvent.pageY };
    return false;
  };
  return { shield, touchHandlers: { onStartShouldSetResponderCapture } };
}
