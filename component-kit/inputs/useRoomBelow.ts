import { useLayoutEffect, useRef, useState } from 'react';
import { type HostInstance, useWindowDimensions } from 'react-native';

/** Less than this shows too little of a month. */
const leastHeight = 300;

/**
 * The place of a box that hangs from the element of `ref`, `top` below its upper edge: it ends above the lower
 * edge of the screen, and where that leaves too little, as on a phone held sideways, it begins higher.
 */
export function useRoomBelow(isShown: boolean, top: number) {
  const ref = useRef<HostInstance>(null);
  const [y, setY] = useState(0);
  const { height } = useWindowDimensions();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a turned phone is measured again
  useLayoutEffect(() => {
    if (isShown) ref.current?.measureInWindow((_x, measured) => setY(measured));
  }, [isShown, height]);

  const room = height - y - top;
  const lift = Math.min(Math.max(0, leastHeight - room), Math.max(0, y + top));
  return { ref, place: { top: top - lift, maxHeight: room + lift } };
}
