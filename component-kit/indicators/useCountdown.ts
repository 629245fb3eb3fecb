import { useEffect, useEffectEvent, useState } from 'react';

export interface CountdownOptions {
  /** Seconds. */
  duration: number;
  onComplete?: () => void;
}

const tick = 250;

/**
 * The part of the time that is left, 1 to 0. The end is a moment on the clock: the timers of an app that
 * lies in the background stand still, and a driver must not stay signed in for longer because of it.
 */
export function useCountdown({ duration, onComplete }: CountdownOptions): number {
  const [left, setLeft] = useState(1);
  const complete = useEffectEvent(() => onComplete?.());

  useEffect(() => {
    const length = duration * 1000;
    const end = Date.now() + length;
    const timer = setInterval(() => {
      const rest = end - Date.now();
      setLeft(rest > 0 ? Math.min(1, rest / length) : 0);
      if (rest > 0) return;
      clearInterval(timer);
      complete();
    }, tick);
    return () => clearInterval(timer);
  }, [duration]);

  return left;
}
