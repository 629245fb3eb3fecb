/*
 * Styles a floating round-cornered button with an arrow and an optional badge. The size tables are
 * plain numbers that the caller looks up by small or medium.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const scrollDownTheme = {
  // With a badge, the container extends 17 past the end edge, the same distance as the horizontal
  // position of the small badge.
  containerStyle: (isBadge: boolean) => viewStyle({ position: 'absolute', end: isBadge ? -17 : 0 }),
  // Without a badge, display 'none' takes the element out of the layout, although it stays
  // mounted.
  badgeStyle: (isBadge: boolean) => viewStyle({ elevation: 1, display: isBadge ? 'flex' : 'none' }),
  badgePosition: {
    small: { vertical: -4, horizontal: 17 },
    medium: { vertical: 10, horizontal: 28 },
  },
  pressableSizes: {
    small: { width: 36, height: 36 },
    medium: { width: 56, height: 56 },
  },
  pressableStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      elevation: 1,
      justifyContent: 'center',
      borderRadius: 10,
      shadowColor: '#000000',
      shadowOffset: { width: 0, height: 2 },
      shadowOpacity: 0.4,
      shadowRadius: 6,
      backgroundColor: palette.background.paper,
    }),
  /** The arrow points to the end of the line, and has to be turned to point down. */
  iconStyle: textStyle({ alignSelf: 'center', transform: [{ rotateZ: '90deg' }] }),
  // A plain colour, to be passed separately from iconStyle.
  iconColor: ({ colors: { palette } }: BaseTheme) => palette.primary.main,
};
