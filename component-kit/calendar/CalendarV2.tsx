/*
 * Shows a month with an optional header of the chosen days and keeps the choice in local state
 * until Save. A press on a day goes through `chooseDay` when ranges are allowed and otherwise
 * replaces the day. Both modes share one shape: a single day is a range with `begin` alone. The
 * choice starts empty and cannot be set through the props.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '../basics/Button';
import { Divider } from '../basics/Divider';
import { Paper } from '../basics/Paper';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { formatDateTime } from '../utils/formatDateTime';
import { type CalendarDay, compareDays, toCalendarDay, toLocalDate } from './CalendarDay';
import { DayCell } from './DayCell';
import { chooseDay, type DayRange, placeInRange } from './dayRange';
import { MonthView } from './MonthView';

export interface CalendarV2Props extends ElementNames {
  /** Shows the chosen days above the month. */
  showCalendarHeader?: boolean;
  /** Lets the driver choose a first and a last day instead of a single one. */
  allowCalendarRangeSelection?: boolean;
  /**
   * Receives the range as it stands: empty if no day is chosen, and without `end` while only one
   * is.
   */
  onSave?: (range: DayRange) => void;
  /**
   * Passed to each `DayCell` as `scale`; the header and the buttons do not use it.
   */
  scaleFactor?: number;
  /** All following properties have no effect: a chosen day is the same day everywhere, and weeks begin on Monday. */
  timezone?: string;
  startFromMonday?: boolean;
  onDateChange?: unknown;
  selectedStartDate?: unknown;
  selectedEndDate?: unknown;
}

/**
 * The two names are taken one by one. A rest parameter would also collect the properties that have
 * no effect and pass them to `elementNames`.
 */
export function CalendarV2({
  showCalendarHeader = false,
  allowCalendarRangeSelection = false,
  onSave,
  scaleFactor,
  testID,
  accessibilityLabel,
}: CalendarV2Props) {
  const t = useTranslate();
  const theme = useTheme();
  const { CalendarV2: styles, colors } = theme;
  const { secondary, background } = colors.palette;
  const [range, setRange] = useState<DayRange>({});
  // Device time decides which day is today, whatever `timezone` says.
  const today = toCalendarDay(new Date());
  const clear = t('component_lib.calendarV2.clear', 'Clear');
  const save = t('component_lib.calendar.save', 'Save');

  const renderDay = (day: CalendarDay) => {
    const place = placeInRange(day, range);
    const isChosen = place !== 'outside';
    // Serves the day and the band alike, so that a chosen range has one colour throughout.
    const chosenStyle = { backgroundColor: secondary.dark };
    // The chosen style follows the one for today, so today turns to `secondary.dark` once it is
    // chosen. `chooseDay` gets no longest period here, so no limit is passed on. In single mode a
    // second press on the same day keeps it chosen.
    return (
      <DayCell
        day={day}
        place={place}
        scale={scaleFactor}
        onPress={() => setRange(allowCalendarRangeSelection ? chooseDay(range, day) : { begin: day })}
        style={[
          compareDays(day, today) === 0 && { backgroundColor: secondary.light },
          isChosen && chosenStyle,
        ]}
        bandStyle={chosenStyle}
        labelStyle={isChosen && { color: background.paper }}
      />
    );
  };

  // The month starts at today and, unlike the range, does not depend on what is chosen. Clear
  // needs a `begin` to appear, while Save is there from the start and hands over an empty range
  // too.
  return (
    <Paper {...elementNames({ testID, accessibilityLabel })} style={styles.container}>
      {showCalendarHeader && <ChosenDays range={range} isRange={allowCalendarRangeSelection} />}
      <Divider variant="solid" />
      <MonthView
        startAt={today}
        previousStyle={styles.leftArrow}
        nextStyle={styles.rightArrow}
        renderDay={renderDay}
      />
      <View style={styles.bottomRow}>
        {range.begin && (
          <Button
            variant="text"
            testID="calendarClearButton"
            accessibilityLabel={clear}
            onPress={() => setRange({})}
          >
            {clear}
          </Button>
        )}
        <Button
          variant="text"
          testID="calendarSaveButton"
          accessibilityLabel={save}
          onPress={() => onSave?.(range)}
        >
          {save}
        </Button>
      </View>
    </Paper>
  );
}

/**
 * Displays the range without changing it. A day that is not chosen yet is replaced by a translated
 * placeholder in the plain title style, and the end appears in range mode alone.
 */
function ChosenDays({ range: { begin, end }, isRange }: { range: DayRange; isRange: boolean }) {
  const t = useTranslate();
  const theme = useTheme();
  const { headerContainer, headerText, headerTitle, selectedHeaderTitle } = theme.CalendarV2;
  const noBegin = isRange
    ? t('component_lib.calendadrV2.startdate', 'Start Date')
    : t('component_lib.calendarV2.selecteddate', 'Selected Date');
  const styleOf = (day?: CalendarDay) => (day ? selectedHeaderTitle(theme) : headerTitle(theme));
  // The formatter gets a date, so the day is turned into its midnight in device time first: 7
  // March 2024 reads `07 Mar 2024`.
  const nameOf = (day: CalendarDay) => formatDateTime(toLocalDate(day), 'DD MMM YYYY');

  return (
    <View style={headerContainer(theme)}>
      <View style={headerText}>
        {/* A single text, so that the dash stays between the days in every writing direction. */}
        <Typography variant="body1Bold" style={{ flexShrink: 1 }}>
          <Typography variant="body1Bold" testID="calendarBegin" style={styleOf(begin)}>
            {begin ? nameOf(begin) : noBegin}
          </Typography>
          {isRange && (
            <>
              <Typography variant="body1Bold"> </Typography>
              <Typography variant="body1Bold" testID="calendarEnd" style={styleOf(end)}>
                {`- ${end ? nameOf(end) : t('component_lib.calendarV2.enddate', 'End Date')}`}
              </Typography>
            </>
          )}
        </Typography>
      </View>
    </View>
  );
}
