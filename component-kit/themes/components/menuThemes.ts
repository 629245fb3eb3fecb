import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const menuTheme = {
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
