/*
 * Styles the navigation container for two places: a row 56 high at the bottom, or a column 56 wide
 * and of full height at the left.
 */
import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

export const bottomNavigationTheme = {
  containerStyle: {
    bottom: ({ colors: { palette } }: BaseTheme) =>
      viewStyle({ flexDirection: 'row', height: 56, backgroundColor: palette.background.paper }),
    left: ({ colors: { palette } }: BaseTheme) =>
      viewStyle({
        flexDirection: 'column',
        width: 56,
        height: '100%',
        backgroundColor: palette.background.paper,
      }),
  },
};
