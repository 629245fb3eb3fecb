import { useEffect, useEffectEvent, useState } from 'react';

/** Calls `onIdle` when nobody has called the function that it gives back for so many milliseconds. */
export function useIdleTimer(duration: number, onIdle: () => void): () => void {
  const [restarts, setRestarts] = useState(0);
  const end = useEffectEvent(onIdle);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each restart counts from its own moment
  useEffect(() => {
    const timer = setTimeout(() => end(), duration);
    return () => clearTimeout(timer);
  }, [duration, restarts]);
  return () => setRestarts((count) => count + 1);
}
