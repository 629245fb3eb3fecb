/*
 * Types what a calendar takes and hands back. Dates come in as `Date`, but leave through `onSave`
 * as `CalendarDay`.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { CalendarDay } from '../calendar/CalendarDay';
import type { ElementNames } from '../utils/elementNames';

/**
 * Either end can be missing, so a receiver has to check both.
 */
export interface CalendarSelection {
  begin?: CalendarDay;
  end?: CalendarDay;
}

export interface CalendarProps extends ElementNames {
  selectedDate?: Date;
  selectedEndDate?: Date;
  maxPeriodInDays?: number;
  disableFutureDates?: boolean;
  showMaxPeriodMessage?: boolean;
  showResetRangeButton?: boolean;
  onSave?: (selection: CalendarSelection) => void;
  onCancel?: () => void;
  calendarStyle?: StyleProp<ViewStyle>;
  containerStyle?: StyleProp<ViewStyle>;
}
