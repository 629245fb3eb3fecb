/*
 * Styles for a calendar with a rounded header, two arrows and a bottom row. Paddings use start and
 * end, so they swap sides in right-to-left layouts.
 */
import type { BaseTheme } from './BaseTheme';
import { textStyle, viewStyle } from './styleOf';

export const calendarV2BaseTheme = {
  container: viewStyle({ borderRadius: 4 }),
  headerContainer: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.primary.contrastText, padding: 16, borderRadius: 16 }),
  headerText: viewStyle({ flexDirection: 'row' }),
  headerTitle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.text.secondary }),
  // Sets a chosen title apart from `headerTitle` by colour alone.
  selectedHeaderTitle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.secondary.dark }),
  leftArrow: viewStyle({ paddingStart: 20 }),
  rightArrow: viewStyle({ paddingEnd: 20 }),
  bottomRow: viewStyle({ flexDirection: 'row', justifyContent: 'flex-end', padding: 8 }),
};
