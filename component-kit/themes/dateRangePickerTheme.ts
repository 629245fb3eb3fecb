/*
 * Styles a date range field and the bordered calendar that opens over the content below it.
 */
import type { DimensionValue } from 'react-native';
import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

export const dateRangePickerTheme = {
  container: viewStyle({ borderRadius: 4 }),
  // Being absolute, the calendar takes no room in the layout and starts 44 below the container's
  // top.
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
