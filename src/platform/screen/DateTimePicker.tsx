import NativeDateTimePicker from '@react-native-community/datetimepicker';
import { useRef, useState } from 'react';
import { Platform } from 'react-native';

export interface DateTimePickerProps {
  mode: 'date' | 'time';
  /** What it shows first, in device time. */
  start: Date;
  onPick: (date: Date) => void;
  onDismiss: () => void;
}

/** True where the picker is a dialog of the system. Elsewhere it lies in the page and the caller draws the box. */
export const isPickerDialog = Platform.OS === 'android';

/** The system's picker, in 24-hour form; it opens when it is drawn. Closing it is up to the caller. */
export function DateTimePicker({ mode, start, ...props }: DateTimePickerProps) {
  const latest = useRef(props);
  latest.current = props;
  // Given others, Android's dialog goes back to where it started.
  const [handlers] = useState({
    onValueChange: (_event: unknown, date: Date) => latest.current.onPick(date),
    onDismiss: () => latest.current.onDismiss(),
  });
  return (
    <NativeDateTimePicker
      mode={mode}
      value={start}
      is24Hour
      display={isPickerDialog ? 'default' : 'spinner'}
      {...handlers}
    />
  );
}
