import { Fragment, type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { isRightToLeft } from '../layout/isRightToLeft';
import { useTheme } from '../themes/useTheme';
import { formatDateTime } from '../utils/formatDateTime';
import { type CalendarDay, toLocalDate } from './CalendarDay';
import { monthGrid, moveMonth } from './monthGrid';

interface MonthViewProps {
  /** A day of the month that is shown first. */
  startAt: CalendarDay;
  previousStyle?: StyleProp<ViewStyle>;
  nextStyle?: StyleProp<ViewStyle>;
  renderDay: (day: CalendarDay) => ReactNode;
}

/** A month in weeks from Monday on, with buttons for the months before and after it. */
export function MonthView({ startAt, previousStyle, nextStyle, renderDay }: MonthViewProps) {
  const { colors } = useTheme();
  const [shown, setShown] = useState({ year: startAt.year, month: startAt.month });
  const weeks = monthGrid(shown.year, shown.month);
  const move = (months: number) => setShown(moveMonth(shown.year, shown.month, months));
  const [backwards, forwards] = isRightToLeft() ? ['right', 'left'] : ['left', 'right'];

  return (
    <View style={styles.month}>
      <View style={styles.header}>
        <View style={previousStyle}>
          <IconButton testID="previousMonthButton" size="large" onPress={() => move(-1)}>
            <Icon>{`keyboard-arrow-${backwards}`}</Icon>
          </IconButton>
        </View>
        <Typography variant="body1Semibold" testID="shownMonth" style={styles.title}>
          {formatDateTime(toLocalDate({ ...shown, day: 1 }), 'MMMM YYYY')}
        </Typography>
        <View style={nextStyle}>
          <IconButton testID="nextMonthButton" size="large" onPress={() => move(1)}>
            <Icon>{`keyboard-arrow-${forwards}`}</Icon>
          </IconButton>
        </View>
      </View>
      <View style={styles.week}>
        {weeks[0]?.map((day) => (
          <Typography
            key={day.day}
            variant="body2"
            style={[styles.weekday, { color: colors.palette.text.secondary }]}
          >
            {formatDateTime(toLocalDate(day), 'dd')}
          </Typography>
        ))}
      </View>
      {weeks.map((week, index) => (
        <View key={index} style={[styles.week, styles.days]}>
          {week.map(({ inMonth, ...day }) =>
            inMonth ? (
              <Fragment key={day.day}>{renderDay(day)}</Fragment>
            ) : (
              <View key={`beside${day.day}`} style={styles.weekday} />
            ),
          )}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // Seven days as wide as a finger fill the narrowest phone.
  month: { paddingVertical: 8, paddingHorizontal: 6 },
  // As high as the touch areas of the buttons.
  header: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { flexShrink: 1, textAlign: 'center' },
  week: { flexDirection: 'row' },
  weekday: { flex: 1, textAlign: 'center' },
  // Months of four, five and six weeks have the same height, so that the buttons below do not move.
  days: { minHeight: 44 },
});
