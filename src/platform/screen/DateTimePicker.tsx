import NativeDateTimePicker from '@react-native-community/datetimepicker';
import { useRef, useState } from 'react';
import { Platform } from 'react-native';

export interface DateTimePickerProps {
  mode: 'date' | 'time';
  /** The first date of the picker, in device time. */
  start: Date;
  onPick: (date: Date) => void;
  onDismiss: () => void;
}

/** Whether the picker is a dialog of the system. Otherwise it is part of the page, in a box of the caller. */
export const isPickerDialog = Platform.OS === 'android';

/** The system's picker in 24-hour format. It is open while it is rendered, so the caller has to remove it. */
export function DateTimePicker({ mode, start, ...props }: DateTimePickerProps) {
  const latest = useRef(props);
  latest.current = props;
  // With new listeners, Android's dialog would return to its first date.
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
