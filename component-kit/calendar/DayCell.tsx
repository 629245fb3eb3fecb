import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import { chosenButton } from '../touch/chosenButton';
import { formatDateTime } from '../utils/formatDateTime';
import { type CalendarDay, toLocalDate } from './CalendarDay';
import type { PlaceInRange } from './dayRange';

interface DayCellProps {
  day: CalendarDay;
  place: PlaceInRange;
  onPress: (day: CalendarDay) => void;
  disabled?: boolean;
  scale?: number;
  style?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  /** The style that joins the days of a range to a band. */
  bandStyle: StyleProp<ViewStyle>;
}

/** A day of a calendar: a round mark in a field that can be hit with gloves on. */
export function DayCell({
  day,
  place,
  onPress,
  disabled,
  scale = 1,
  style,
  labelStyle,
  bandStyle,
}: DayCellProps) {
  const theme = useTheme();
  const { container, pressableStyle, android_ripple } = theme.CalendarDay;
  const joinsBefore = place === 'inside' || place === 'last';
  const joinsAfter = place === 'inside' || place === 'first';
  const gap = [styles.gap, { height: container.height }];

  return (
    <Pressable
      testID={`day-${day.year}-${day.month}-${day.day}`}
      accessibilityLabel={formatDateTime(toLocalDate(day), 'D MMMM YYYY')}
      role="button"
      {...chosenButton(place !== 'outside')}
      disabled={disabled}
      onPress={() => onPress(day)}
      android_ripple={{ ...android_ripple(theme), borderless: true, radius: 18 }}
      style={[styles.cell, { height: 44 * scale }]}
    >
      {({ pressed }) => (
        <>
          <View style={[gap, joinsBefore && bandStyle]} />
          <View style={[container, joinsBefore && joinedBefore, joinsAfter && joinedAfter, style]}>
            <View style={pressableStyle(theme, pressed)}>
              <Typography variant="body2" style={[{ fontSize: 14.22 * scale }, labelStyle]}>
                {day.day}
              </Typography>
            </View>
          </View>
          <View style={[gap, joinsAfter && bandStyle]} />
        </>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cell: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  gap: { flex: 1 },
});

// A plain object like the styles of the theme: in a browser, corners from a style sheet would lose against a plain
// `borderRadius`.
const joinedBefore: ViewStyle = { borderTopStartRadius: 0, borderBottomStartRadius: 0 };
const joinedAfter: ViewStyle = { borderTopEndRadius: 0, borderBottomEndRadius: 0 };
