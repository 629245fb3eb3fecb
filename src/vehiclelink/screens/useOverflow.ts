import { useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Whether the content of a list was ever higher than the list. The two listeners belong on the list. */
export function useOverflow() {
  const [hasOverflown, setHasOverflown] = useState(false);
  const heights = useRef({ room: 0, content: 0 });
  const measure = (part: Partial<typeof heights.current>) => {
    Object.assign(heights.current, part);
    const { room, content } = heights.current;
    if (room > 0 && content > room) setHasOverflown(true);
  };
  return {
    hasOverflown,
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => measure({ room: nativeEvent.layout.height }),
    onContentSizeChange: (_width: number, height: number) => measure({ content: height }),
  };
}
