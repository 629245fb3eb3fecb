/*
 * Styles the raised box of a menu and its scrolling content.
 */
import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

export const menuTheme = {
  // The shadow properties serve iOS, while Android draws its shadow from `elevation`; a change of
  // depth needs both.
  menuContainer: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      backgroundColor: palette.background.paper,
      borderRadius: 4,
      borderWidth: 1,
      borderColor: palette.primary.main,
      shadowOffset: { width: 0, height: 3 },
      shadowRadius: 14,
      shadowColor: palette.other.shadowColor,
      shadowOpacity: 0.12,
      elevation: 8,
      overflow: 'hidden',
    }),
  scrollViewContainer: viewStyle({ flexGrow: 1 }),
};
