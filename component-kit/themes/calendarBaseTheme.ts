/*
 * Styles for a calendar's header, its action rows and the note on the longest range. Entries that
 * depend on colours take the theme, and the others are ready styles.
 */
import type { BaseTheme } from './BaseTheme';
import { textStyle, viewStyle } from './styleOf';

export const calendarBaseTheme = {
  headerContainer: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.primary.main, padding: 16 }),
  // The paper colour serves as text colour here, because the header behind it has the main primary
  // colour.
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
