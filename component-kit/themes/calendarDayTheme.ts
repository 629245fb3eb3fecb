/*
 * Styles for one day of a calendar, alone or as part of a period. The first and last day are
 * rounded on their outer side only, so they join the days between them.
 */
import type { BaseTheme } from './BaseTheme';
import { textStyle, viewStyle } from './styleOf';

const diameter = 36;
/**
 * Half of 36 is 18, which turns the square into a circle. Change the diameter and the corners
 * follow.
 */
const radius = diameter / 2;

export const calendarDayTheme = {
  container: viewStyle({ width: diameter, height: diameter, borderRadius: radius, overflow: 'hidden' }),
  pressableStyle: ({ colors: { palette } }: BaseTheme, pressed = false) =>
    viewStyle({
      width: diameter,
      height: diameter,
      borderRadius: radius,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: pressed ? palette.primary.activeContained : '#ffffff00',
    }),
  android_ripple: ({ colors: { palette } }: BaseTheme) => ({ color: palette.primary.activeContained }),
  selectedDayBackground: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.primary.main }),
  // Start and end corners swap in right-to-left layouts, so the round side remains the outer one.
  selectedStartDay: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      backgroundColor: palette.primary.main,
      borderTopStartRadius: radius,
      borderBottomStartRadius: radius,
      borderTopEndRadius: 0,
      borderBottomEndRadius: 0,
    }),
  selectedEndDay: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      backgroundColor: palette.primary.main,
      borderTopStartRadius: 0,
      borderBottomStartRadius: 0,
      borderTopEndRadius: radius,
      borderBottomEndRadius: radius,
    }),
  dayInPeriod: ({ colors: { palette } }: BaseTheme) => viewStyle({ backgroundColor: palette.primary.light }),
  label: ({ colors: { palette } }: BaseTheme, selected = false) =>
    textStyle({ color: selected ? palette.background.paper : palette.text.primary }),
  disabledLabel: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.text.disabled }),
};
