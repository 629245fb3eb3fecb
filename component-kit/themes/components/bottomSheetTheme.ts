import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const bottomSheetTheme = {
  containerStyle: (rounded: boolean) => {
    const radius = rounded ? 16 : 0;
    return viewStyle({
      width: '100%',
      position: 'absolute',
      bottom: 0,
      padding: 0,
      borderTopLeftRadius: radius,
      borderTopRightRadius: radius,
    });
  },
  iconStyle: viewStyle({ marginEnd: 24 }),
  iconColor: ({ colors: { palette } }: BaseTheme, disabled: boolean) =>
    disabled ? palette.text.disabled : palette.text.secondary,
  titleStyle: ({ colors: { palette } }: BaseTheme, disabled: boolean) => ({
    color: disabled ? palette.text.secondary : palette.text.primary,
  }),
  menuItem: viewStyle({ backgroundColor: 'transparent' }),
  menuItemSelected: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.primary.selected }),
  dividerStyle: viewStyle({ marginTop: 12 }),
  buttonsContainer: viewStyle({ marginVertical: 16, flexDirection: 'row', alignItems: 'center' }),
  buttonView: viewStyle({ flex: 1 }),
  buttonsDivider: viewStyle({ height: 22, width: 1, alignSelf: 'center', marginHorizontal: 22 }),
};
