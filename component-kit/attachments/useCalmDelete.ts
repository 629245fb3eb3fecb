import { useRef } from 'react';
import { doubleTapTime } from '../overlay/doubleTap';

/**
 * Deletes one picture for each tap. The next picture moves to the place of the deleted one, where a second touch of the
 * same tap would delete it as well.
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
