import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing } from 'react-native';

export interface FillOptions {
  /** The value of the whole ring, not a time. */
  duration: number;
  startValue?: number;
  /** Without it the ring fills wholly. */
  endValue?: number;
  isFocused?: boolean;
  onComplete?: () => void;
}

const delay = 500;

/**
 * Moves a value from the start to the end shortly after it is first shown, and on to each later end. Whether
 * it moves at all is decided when the delay begins.
 */
export function useFill({ duration, startValue = 0, endValue, isFocused = false, onComplete }: FillOptions) {
  const [fill] = useState(() => new Animated.Value(startValue));
  const [isComplete, setComplete] = useState(false);

  const complete = useEffectEvent(() => {
    setComplete(true);
    onComplete?.();
  });

  const begin = useEffectEvent((end: number | undefined) => {
    if (!isFocused || !duration) return;
    const movement = Animated.timing(fill, {
      toValue: end !== undefined && duration > end ? end : duration,
      easing: Easing.linear,
      useNativeDriver: false,
    });
    const wait = setTimeout(() => movement.start(({ finished }) => finished && complete()), delay);
    return () => {
      clearTimeout(wait);
      movement.stop();
    };
  });

  useEffect(() => begin(endValue), [endValue]);

  return { fill, isComplete };
}
