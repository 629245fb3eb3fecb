import { useRef } from 'react';
import { doubleTapTime } from '../overlay/doubleTap';

/**
 * Deletes one picture a tap. The next picture takes the place of a deleted one at once, and a further touch of the
 * same tap would delete that too.
 */
export function useCalmDelete(onDelete: (index: number) => void): (index: number) => void {
  const nextFrom = useRef(0);
  return (index) => {
    const now = performance.now();
    const isTapAgain = now < nextFrom.current;
    nextFrom.current = now + doubleTapTime;
    if (!isTapAgain) onDelete(index);
  };
}
