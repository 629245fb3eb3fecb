import { useRef } from 'react';
import { doubleTapTime } from '../overlay/doubleTap';

/**
 * Deletes one picture a tap. The next picture takes the place of a deleted one at once, and the second touch of a
 * double tap would delete that too.
 */
export function useCalmDelete(onDelete: (index: number) => void): (index: number) => void {
  const nextFrom = useRef(0);
  return (index) => {
    const now = performance.now();
    if (now < nextFrom.current) return;
    nextFrom.current = now + doubleTapTime;
    onDelete(index);
  };
}
