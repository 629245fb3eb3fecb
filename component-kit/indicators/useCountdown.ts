import { useEffect, useEffectEvent, useState } from 'react';

export interface CountdownOptions {
  /** Seconds. */
  duration: number;
  onComplete?: () => void;
}

const tick = 250;

/**
 * The part of the time that is left, 1 to 0. It runs by the clock: the timers of an app that lies in the
 * background stand still, and a driver must not stay signed in for longer because of it. Nor may he when the
 * clock is set back meanwhile.
 */
export function useCountdown({ duration, onComplete }: CountdownOptions): number {
  const [left, setLeft] = useState(1);
  const complete = useEffectEvent(() => onComplete?.());

  useEffect(() => {
    const length = duration * 1000;
    let rest = length;
    let last = Date.now();
    const timer = setInterval(() => {
      const now = Date.now();
      rest -= Math.max(0, now - last);
      last = now;
      setLeft(rest > 0 ? rest / length : 0);
      if (rest > 0) return;
      clearInterval(timer);
      complete();
    }, tick);
    return () => clearInterval(timer);
  }, [duration]);

  return left;
}
