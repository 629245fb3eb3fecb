/*
 * Lets a user pick a fixed period from a list, or days from a calendar that opens below it. A
 * pressed row goes to `chooseKind`, which either reports a period at once or shows the calendar,
 * whose days then pass through `saveDays`. Both ways end in `choose`, which keeps the range for
 * the summary and hands it to the caller. A new `selectedRange` from the caller replaces the kept
 * one during rendering. `useRoomBelow` measures the picker while the calendar is shown and fits
 * the calendar to the screen.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { type HostInstance, type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import type { Translate } from '../i18n/TranslateContext';
import { useTranslate } from '../i18n/TranslateContext';
import { Select } from '../inputs/Select';
import { MenuItem } from '../layout/MenuItem';
import { useTheme } from '../themes/useTheme';
import type { CalendarSelection } from '../types/CalendarProps';
import type { OptionPressEvent } from '../types/OptionPressEvent';
import { dateHelper } from '../utils/dateHelper';
import { type DateRange, DateRanges, type DateRangeType } from '../utils/dateRanges';
import { Calendar } from './Calendar';
import { toLocalDate } from './CalendarDay';
import { rangeSummary } from './rangeSummary';

/** A lower list would show too little of a month. */
const leastHeight = 300;

export interface DateRangePickerProps {
  /**
   * Owned by the caller, who has to change it in `onOpen` and `onClose`.
   */
  open: boolean;
  onOpen: () => void;
  onClose: () => void;
  onChange: (range: DateRange) => void;
  /**
   * Optional, since the picker also remembers its own last choice. Pass the same object while
   * nothing changes: it is compared by identity.
   */
  selectedRange?: DateRange;
  /** The days that are marked when the calendar opens. */
  startDate?: Date;
  endDate?: Date;
  containerStyle?: StyleProp<ViewStyle>;
  calendarStyle?: StyleProp<ViewStyle>;
}

/**
 * The values double as positions: the divider goes to the kind equal to `kinds.length - 2`. With
 * four kinds that is 2, the last fixed period, which sets Custom (3) apart.
 */
const kinds = Object.values(DateRanges);

export function DateRangePicker({
  open,
  onOpen,
  onClose,
  onChange,
  selectedRange,
  startDate,
  endDate,
  containerStyle,
  calendarStyle,
}: DateRangePickerProps) {
  const t = useTranslate();
  const theme = useTheme();
  const styles = theme.DateRangePicker;
  const [range, setRange] = useState(() => knownRange(selectedRange));
  const [lastSelected, setLastSelected] = useState(selectedRange);
  const [isListOpen, setListOpen] = useState(open);
  const [isCalendarShown, setCalendarShown] = useState(false);
  const calendarStyles = styles.calendarContainer(theme);
  // The top from the theme has to be numeric. A percentage would become NaN here and spoil the
  // position.
  const { ref, place } = useRoomBelow(isCalendarShown, Number(calendarStyles.top));
  // Setting state while rendering makes React render again at once, before the old summary is
  // painted. `lastSelected` must be updated too, or this condition would stay true and the
  // rendering would never end.
  if (selectedRange !== lastSelected) {
    setLastSelected(selectedRange);
    // An unknown kind or a missing range leaves the former one in place.
    setRange(knownRange(selectedRange) ?? range);
  }

  const choose = (chosen: DateRange) => {
    setRange(chosen);
    onChange(chosen);
  };

  const chooseKind = ({ target: { value: kind } }: OptionPressEvent<DateRangeType>) => {
    // Nothing is reported yet, so cancelling the calendar keeps the former period.
    if (kind === DateRanges.custom) setCalendarShown(true);
    else choose(dateHelper.getDateRange(kind));
  };

  const saveDays = ({ begin, end }: CalendarSelection) => {
    setCalendarShown(false);
    const start = begin && toLocalDate(begin);
    // A single day serves as both ends: 7 March alone gives 7 March to 7 March. Without any day,
    // both ends are passed on as undefined.
    choose(dateHelper.getDateRange(DateRanges.custom, start, end ? toLocalDate(end) : start));
  };

  // Raises the picker above its neighbours, which could otherwise cover the open list or calendar.
  const isRaised = isListOpen || isCalendarShown;
  return (
    <>
      <View ref={ref} style={[styles.container, isRaised && { zIndex: 10 }, containerStyle]}>
        <Select
          placeHolder={t('component_lib.datePicker.summary_title', 'Select date or period')}
          value={open || isCalendarShown ? undefined : summaryOf(range, t)}
          open={open}
          onOpen={() => {
            setListOpen(true);
            onOpen();
            setCalendarShown(false);
          }}
          onClose={() => {
            setListOpen(false);
            onClose();
          }}
          onChange={chooseKind}
        >
          {kinds.map((kind) => (
            <MenuItem key={kind} value={kind} divider={kind === kinds.length - 2}>
              <Typography variant="body1">{dateHelper.getDateRangeTypeString(t, kind)}</Typography>
            </MenuItem>
          ))}
        </Select>
        {isCalendarShown && (
          <Calendar
            calendarStyle={calendarStyle}
            selectedDate={startDate}
            selectedEndDate={endDate}
            containerStyle={[calendarStyles, place]}
            onSave={saveDays}
            onCancel={() => setCalendarShown(false)}
          />
        )}
      </View>
      <View testID="dateRangePicker" />
    </>
  );
}

function knownRange(range?: DateRange): DateRange | undefined {
  // Tests for membership and not for a truthy kind, because 0 is a valid one.
  return range && kinds.includes(range.type) ? range : undefined;
}

/**
 * Undefined makes the button show its placeholder. A fixed period is named by its kind alone; its
 * times matter only for a custom one.
 */
function summaryOf(range: DateRange | undefined, t: Translate): string | undefined {
  if (!range) return undefined;
  if (range.type !== DateRanges.custom) return dateHelper.getDateRangeTypeString(t, range.type);
  // A stored date comes back as a text.
  const { startTime, endTime } = range;
  return rangeSummary(t, startTime && new Date(startTime), endTime && new Date(endTime));
}

/**
 * The position and height of a box that opens `top` below the upper edge of the element of `ref`. It ends above the
 * lower edge of the screen. When that leaves too little space, as on a phone in landscape, the box starts higher.
 */
function useRoomBelow(isShown: boolean, top: number) {
  const ref = useRef<HostInstance>(null);
  const [y, setY] = useState(0);
  const { height } = useWindowDimensions();
  // biome-ignore lint/correctness/useExhaustiveDependencies: measured again when the phone is turned
  useLayoutEffect(() => {
    // Measured only while the box is shown, as the picker may have moved since the last time, for
    // example by scrolling.
    if (isShown) ref.current?.measureInWindow((_x, measured) => setY(measured));
  }, [isShown, height]);

  // Picker at 600, top 44, screen 768: the room is 124.
  const room = height - y - top;
  // Lifts the box by what is missing from `leastHeight`, here 300 - 124 = 176, but not beyond the
  // upper edge of the screen. On a screen of 250 with the picker at 40, 134 are missing but only
  // 84 are possible, so the box fills the whole 250.
  const lift = Math.min(Math.max(0, leastHeight - room), Math.max(0, y + top));
  return { ref, place: { top: top - lift, maxHeight: room + lift } };
}
