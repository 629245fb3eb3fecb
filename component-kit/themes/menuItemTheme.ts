/*
 * Styles a menu entry, its press feedback and the line between entries.
 */
import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

export const menuItemTheme = {
  containerStyle: viewStyle({ borderRadius: 4 }),
  // The ground is set in both states, so releasing the entry brings back the paper colour.
  pressable: ({ colors: { palette } }: BaseTheme, pressed: boolean) =>
    viewStyle({
      backgroundColor: pressed ? palette.primary.hover : palette.background.paper,
      borderRadius: 4,
      flexDirection: 'row',
      alignItems: 'center',
      paddingHorizontal: 24,
      paddingVertical: 12,
    }),
  // A ripple configuration for Android, in the same shade as the pressed ground.
  pressableAndroidRipple: ({ colors: { palette } }: BaseTheme) => ({ color: palette.primary.hover }),
  dividerStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      height: 1,
      alignSelf: 'stretch',
      marginHorizontal: 8,
      backgroundColor: palette.other.divider,
    }),
};
