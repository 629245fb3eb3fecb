/*
 * Styles a tag and maps each of its looks to a ground colour. A look is a function of the theme,
 * so no colour is fixed until a caller passes the current theme in.
 */
import type { BaseTheme } from './BaseTheme';
import { textStyle, viewStyle } from './styleOf';

export const tagTheme = {
  container: viewStyle({ borderRadius: 6, alignSelf: 'center', flexDirection: 'row' }),
  label: viewStyle({ paddingHorizontal: 8, paddingVertical: 4 }),
  icon: viewStyle({ padding: 4 }),
  // Takes a finished colour and not a theme, so the caller has to resolve the colour first.
  labelColor: (color: string) => textStyle({ color }),
  colors: {
    default: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.surface.default }),
    info: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.surface.info.default }),
    success: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.surface.success.default }),
    successInvert: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.border.success }),
    successWithDarkGreen: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.decorative.darkGreen }),
    successWithLightGreen: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.decorative.green }),
    // Uses the hover shade of its surface, as `error` does, whereas `info` and `success` use the
    // default shade.
    warning: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.surface.warning.hover }),
    warningInvert: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.decorative.yellow }),
    warningWithOrange: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.decorative.orange }),
    error: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.surface.error.hover }),
    errorInvert: ({ colors }: BaseTheme) => ({ tagColor: colors.tokens.decorative.red }),
  },
};
