import { type ComponentProps, type RefObject, useEffect, useRef, useState } from 'react';
import { Text, type TextLayoutEvent } from 'react-native';

/** Browsers do not report the lines of a text, so they are counted here. Nothing but their number is known. */
export function MeasuredText({ onTextLayout, onLayout, ...props }: ComponentProps<typeof Text>) {
  const text = useRef<HTMLElement>(null);
  const reported = useRef(0);
  const [, setWidth] = useState(0);

  useEffect(() => {
    if (!text.current) return;
    const count = countLines(text.current);
    if (count === reported.current) return;
    reported.current = count;
    const lines = Array.from({ length: count }, () => ({ text: '' }));
    onTextLayout?.({ nativeEvent: { lines } } as unknown as TextLayoutEvent);
  });

  return (
    <Text
      {...props}
      ref={text as unknown as RefObject<null>}
      onLayout={(event) => {
        setWidth(event.nativeEvent.layout.width);
        onLayout?.(event);
      }}
    />
  );
}

function countLines(text: HTMLElement): number {
  // The text has no space left, for example beside a long neighbour.
  if (text.clientWidth === 0 && text.scrollWidth > 0) return 0;
  // A text of one line does not wrap but overflows its box.
  if (text.scrollWidth > text.clientWidth) return Math.ceil(text.scrollWidth / text.clientWidth);
  return Math.round(text.scrollHeight / Number.parseFloat(getComputedStyle(text).lineHeight));
}
