import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Easing } from 'react-native';

export interface FillOptions {
  /** The value of the whole ring, and not a time. */
  duration: number;
  startValue?: number;
  /** Without it the whole ring fills. */
  endValue?: number;
  isFocused?: boolean;
  onComplete?: () => void;
}

const delay = 500;

/**
 * Animates a value from start to end shortly after it was first shown, and later to each new end. `isFocused` counts
 * when the delay begins.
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
