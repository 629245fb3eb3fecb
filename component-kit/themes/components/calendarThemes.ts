import type { DimensionValue } from 'react-native';
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const calendarBaseTheme = {
  headerContainer: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.primary.main, padding: 16 }),
  headerTitle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.background.paper }),
  calendarStyle: viewStyle({}),
  actionContainer: viewStyle({
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    marginHorizontal: 8,
  }),
  actions: viewStyle({ flexDirection: 'row', justifyContent: 'flex-end', padding: 8 }),
  maxPeriod: viewStyle({
    flexDirection: 'row',
    justifyContent: 'flex-end',
    alignItems: 'center',
    margin: 8,
    paddingEnd: 16,
  }),
  divider: viewStyle({ marginHorizontal: 16 }),
  maxRangeText: ({ colors: { palette } }: BaseTheme) =>
    textStyle({ marginStart: 4, color: palette.text.secondary }),
};

export const calendarV2BaseTheme = {
  container: viewStyle({ borderRadius: 4 }),
  headerContainer: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.primary.contrastText, padding: 16, borderRadius: 16 }),
  headerText: viewStyle({ flexDirection: 'row' }),
  headerTitle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.text.secondary }),
  selectedHeaderTitle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.secondary.dark }),
  leftArrow: viewStyle({ paddingStart: 20 }),
  rightArrow: viewStyle({ paddingEnd: 20 }),
  bottomRow: viewStyle({ flexDirection: 'row', justifyContent: 'flex-end', padding: 8 }),
};

const diameter = 36;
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

export const dateRangePickerTheme = {
  container: viewStyle({ borderRadius: 4 }),
  calendarContainer: ({ colors: { palette } }: BaseTheme, width: DimensionValue = '100%') =>
    viewStyle({
      position: 'absolute',
      zIndex: 1,
      width,
      top: 44,
      borderWidth: 1,
      borderColor: palette.primary.main,
      overflow: 'hidden',
    }),
};
