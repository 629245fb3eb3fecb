import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const menuTheme = {
  menuContainer: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      backgroundColor: palette.background.paper,
      borderRadius: 8,
      boxShadow: '0 3px 14px rgba(0, 0, 0, 0.25)',
      overflow: 'hidden',
    }),
  scrollViewContainer: viewStyle({ flexGrow: 1 }),
};

export const menuItemTheme = {
  containerStyle: viewStyle({ borderRadius: 4 }),
  pressable: ({ colors: { palette } }: BaseTheme, pressed: boolean) =>
    viewStyle({
      backgroundColor: pressed ? palette.primary.hover : palette.background.paper,
      borderRadius: 4,
      flexDirection: 'row',
      alignItems: 'center',
      paddingHorizontal: 24,
      paddingVertical: 12,
    }),
  pressableAndroidRipple: ({ colors: { palette } }: BaseTheme) => ({ color: palette.primary.hover }),
  dividerStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      height: 1,
      alignSelf: 'stretch',
      marginHorizontal: 8,
      backgroundColor: palette.other.divider,
    }),
};
