import { Timer } from 'component-kit/timers/Timer';
import type { TimerProps } from 'component-kit/timers/TimerProps';
import { usePageFocus } from '@/core/pages/usePageFocus';

/** A ring that fills whenever its page comes to the front. */
export function PageRing(props: Omit<TimerProps, 'isFocused'>) {
  const isFocused = usePageFocus();
  // A ring that was first drawn behind another page, or without `duration`, would never fill. So it is made anew.
  return <Timer key={`${isFocused} ${props.duration}`} {...props} isFocused={isFocused} />;
}
