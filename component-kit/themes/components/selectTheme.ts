/*
 * Styles a select box, its drop-down menu and its error text. The menu is positioned absolutely,
 * 44 from the edge of the box, above or below it.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const selectTheme = {
  containerStyle: viewStyle({}),
  buttonContainerStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ borderRadius: 4, backgroundColor: palette.background.paper }),
  // An undefined or empty value gets the secondary colour, like a placeholder.
  buttonTitleStyle: ({ colors: { palette }, typography }: BaseTheme, value?: string) =>
    textStyle({ ...typography.body1, color: value ? palette.text.primary : palette.text.secondary }),
  // The height of 44 is repeated in menuContainerPlacementStyle. If it changes only here, the menu
  // overlaps the button or leaves a gap.
  buttonStyle: ({ colors: { palette } }: BaseTheme, open: boolean, error: boolean) => {
    // An open select hides its error: with both flags true, the border is 1 wide and in the
    // primary colour.
    const warns = error && !open;
    const releasedColor = warns ? palette.error.main : palette.other.divider;
    return viewStyle({
      height: 44,
      borderRadius: 4,
      justifyContent: 'space-between',
      paddingHorizontal: 8,
      borderWidth: warns ? 2 : 1,
      borderColor: open ? palette.primary.main : releasedColor,
    });
  },
  menuContainerStyle: viewStyle({ position: 'absolute', width: '100%', zIndex: 1, maxHeight: 300 }),
  menuContainerPlacementStyle: {
    top: viewStyle({ bottom: 44 }),
    bottom: viewStyle({ top: 44 }),
  },
  dialogStyle: viewStyle({ paddingBottom: 16, maxWidth: 480 }),
  errorContainerStyle: viewStyle({ flexDirection: 'row' }),
  errorStyle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.error.main }),
};
