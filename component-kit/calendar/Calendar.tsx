/*
 * Lets the user mark a day or a period in a month and hands it over on Save. The range lives in
 * local state: the props seed it, day presses change it through `chooseDay`, and the reset button
 * empties it. Title, day cells and the saved value all derive from it. The caller learns of the
 * choice only on Save, and neither Save nor Cancel hides the calendar or clears the range, so
 * closing it is up to the caller.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '../basics/Button';
import { Divider } from '../basics/Divider';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { CalendarProps } from '../types/CalendarProps';
import { elementNames } from '../utils/elementNames';
import { type CalendarDay, compareDays, toCalendarDay, toLocalDate } from './CalendarDay';
import { DayCell } from './DayCell';
import { chooseDay, type DayRange, fitsPeriod, placeInRange } from './dayRange';
import { MonthView } from './MonthView';
import { rangeSummary } from './rangeSummary';

export function Calendar({
  selectedDate,
  selectedEndDate,
  maxPeriodInDays,
  disableFutureDates = false,
  showMaxPeriodMessage = false,
  showResetRangeButton = false,
  onSave,
  onCancel,
  calendarStyle,
  containerStyle,
  ...names
}: CalendarProps) {
  const t = useTranslate();
  const theme = useTheme();
  const { height } = useWindowDimensions();
  const { Calendar: styles, CalendarDay: dayStyles, colors } = theme;
  // The initialiser runs at the first render alone, so later changes of the date props do not move
  // the marked days. A caller that needs this has to mount the calendar anew, for example with
  // another `key`.
  const [range, setRange] = useState(() => firstRange(selectedDate, selectedEndDate, maxPeriodInDays));
  // Read on each render in device time, so a calendar left open past midnight moves on with its
  // next render.
  const today = toCalendarDay(new Date());

  // Builds the cell of one day. Its place in the range picks the style, and a press works out the
  // next range from the one of this render.
  const renderDay = (day: CalendarDay) => {
    const place = placeInRange(day, range);
    // Today itself compares as 0 and stays enabled. With today at 20 March 2024, the 21st gives 1
    // and is disabled.
    const disabled = disableFutureDates && compareDays(day, today) > 0;
    // True for `only`, `first` and `last`. A disabled day can still be an end if it came in
    // through the date props; its label then keeps the look of an end instead of the disabled one.
    const isEnd = place !== 'outside' && place !== 'inside';
    return (
      <DayCell
        day={day}
        place={place}
        disabled={disabled}
        onPress={() => setRange(chooseDay(range, day, maxPeriodInDays))}
        style={
          {
            outside: undefined,
            only: dayStyles.selectedDayBackground(theme),
            first: dayStyles.selectedStartDay(theme),
            inside: dayStyles.dayInPeriod(theme),
            last: dayStyles.selectedEndDay(theme),
          }[place]
        }
        bandStyle={dayStyles.dayInPeriod(theme)}
        labelStyle={[dayStyles.label(theme, isEnd), disabled && !isEnd && dayStyles.disabledLabel(theme)]}
      />
    );
  };

  // `rangeSummary` takes dates, so the days are converted first, and a missing one stays
  // undefined. If no summary comes back, the title asks for a selection.
  const summary = rangeSummary(
    t,
    range.begin && toLocalDate(range.begin),
    range.end && toLocalDate(range.end),
  );
  const texts = {
    reset: t('component_lib.calendarV2.clear', 'Clear'),
    cancel: t('component_lib.calendar.cancel', 'Cancel'),
    save: t('component_lib.calendar.save', 'Save'),
  };

  // The whole calendar is at most as high as the window. Only the scroll view between header and
  // buttons is told to shrink here, so on a low screen the month scrolls while Save stays in
  // reach.
  return (
    <View
      {...elementNames(names)}
      style={[{ backgroundColor: colors.palette.background.paper, maxHeight: height }, containerStyle]}
    >
      <View style={styles.headerContainer(theme)}>
        <Typography variant="h6" testID="calendarTitle" style={styles.headerTitle(theme)}>
          {summary ?? t('component_lib.datePicker.summary_title', 'Select date or period')}
        </Typography>
      </View>
      <ScrollView style={ownStyles.month}>
        <View style={[styles.calendarStyle, calendarStyle]}>
          <MonthView startAt={range.begin ?? today} renderDay={renderDay} />
        </View>
        {showMaxPeriodMessage && maxPeriodInDays !== undefined && (
          <View style={styles.maxPeriod}>
            <Icon fontSize="small" color={colors.palette.text.secondary}>
              info
            </Icon>
            <Typography variant="body2" style={[ownStyles.message, styles.maxRangeText(theme)]}>
              {`${t('component_lib.calendar.max_period', 'Longest period in days')}: ${maxPeriodInDays}`}
            </Typography>
          </View>
        )}
      </ScrollView>
      <Divider style={styles.divider} />
      <View style={[styles.actionContainer, ownStyles.wrapping]}>
        <View>
          {showResetRangeButton && (
            <Button
              variant="text"
              testID="calendarResetButton"
              accessibilityLabel={texts.reset}
              onPress={() => setRange({})}
            >
              {texts.reset}
            </Button>
          )}
        </View>
        <View style={[styles.actions, ownStyles.actions]}>
          <Button
            variant="text"
            testID="calendarCancelButton"
            accessibilityLabel={texts.cancel}
            onPress={onCancel}
          >
            {texts.cancel}
          </Button>
          <Button
            variant="text"
            testID="calendarSaveButton"
            accessibilityLabel={texts.save}
            onPress={() => onSave?.(range)}
          >
            {texts.save}
          </Button>
        </View>
      </View>
    </View>
  );
}

/** The days that are marked at first. None, if the range is longer than the calendar allows. */
function firstRange(start?: Date, end?: Date, maxPeriodInDays?: number): DayRange {
  const begin = dayOf(start);
  const last = dayOf(end);
  // An end without a beginning counts for nothing. A range that is too long is not shortened but
  // dropped: with a limit of 7, 1 to 8 March gives an empty range. A beginning alone skips the
  // check.
  if (!begin || (last && !fitsPeriod(begin, last, maxPeriodInDays))) return {};
  return last ? { begin, end: last } : { begin };
}

/** A stored date comes back as a text. */
function dayOf(date?: Date): CalendarDay | undefined {
  // `new Date` takes a date as well as a text. An unreadable text gives an invalid date whose time
  // is NaN; it counts as no day, where `toCalendarDay` would return NaN in every field.
  const instant = date && new Date(date);
  return instant && !Number.isNaN(instant.getTime()) ? toCalendarDay(instant) : undefined;
}

/**
 * `flexGrow: 0` keeps the month from taking more height than its content, and `flexShrink: 1` lets
 * it give way and scroll. The automatic start margin pushes Cancel and Save to the end of the row
 * in either writing direction.
 */
const ownStyles = StyleSheet.create({
  month: { flexGrow: 0, flexShrink: 1 },
  message: { flexShrink: 1 },
  // Long labels wrap into a second row.
  wrapping: { flexWrap: 'wrap' },
  actions: { marginStart: 'auto' },
});
