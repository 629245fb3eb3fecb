/*
 * Styles a raised surface from the palette: React Native draws the shadow properties on iOS and
 * uses elevation on Android.
 */
import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const paperTheme = {
  containerStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      shadowOffset: { width: 0, height: 3 },
      shadowRadius: 14,
      shadowColor: palette.other.shadowColor,
      shadowOpacity: 0.12,
      elevation: 8,
      borderRadius: 4,
      backgroundColor: palette.background.paper,
    }),
};
