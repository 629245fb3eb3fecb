import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const chipTheme = {
  container: viewStyle({ borderRadius: 16, overflow: 'hidden', alignSelf: 'center' }),
  containerOutlined: ({ colors: { tokens } }: BaseTheme, disabled = false) =>
    viewStyle({
      borderWidth: 1,
      borderColor: disabled ? tokens.border.secondary.alternate : tokens.border.secondary.default,
    }),
  onClickComponent: viewStyle({
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
  }),
  onClickComponentBgColor: (color: string) => viewStyle({ backgroundColor: color }),
  sizes: { small: { height: 28 }, medium: { height: 32 } },
  leftIcon: { small: viewStyle({ marginEnd: 4 }), medium: viewStyle({ marginEnd: 8 }) },
  avatarSizes: { small: 20, medium: 24 },
  chipText: (color: string) => textStyle({ color }),
  onDeleteComponent: viewStyle({ marginStart: 4 }),
  onDeletePlaceHolder: viewStyle({ marginStart: 4 }),
  androidRipple: ({ colors }: BaseTheme) => ({ color: colors.tokens.surface.active }),
  colors: {
    default: ({ colors: { tokens } }: BaseTheme) => ({
      chipColor: tokens.surface.alternate,
      textColor: tokens.text.primary,
    }),
    info: ({ colors: { tokens, palette } }: BaseTheme) => ({
      chipColor: tokens.surface.info.default,
      textColor: palette.primary.outlineText,
    }),
    // Text in the colour of the chip would be illegible in the sun.
    warning: ({ colors: { tokens } }: BaseTheme) => ({
      chipColor: tokens.surface.warning.default,
      textColor: tokens.text.primary,
    }),
    success: ({ colors: { tokens } }: BaseTheme) => ({
      chipColor: tokens.surface.success.default,
      textColor: tokens.text.primary,
    }),
    error: ({ colors: { tokens, palette } }: BaseTheme) => ({
      chipColor: tokens.surface.error.default,
      textColor: palette.primary.outlineText,
    }),
  },
};
