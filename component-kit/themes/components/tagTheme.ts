/*
 * Styles a tag and pairs each background colour with a text colour. The caller picks an entry of
 * colors, calls it with the theme, and can pass the textColor to labelColor. The tagColor is a
 * plain colour that the caller has to apply itself.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const tagTheme = {
  container: viewStyle({ borderRadius: 6, alignSelf: 'center', flexDirection: 'row' }),
  label: viewStyle({ paddingHorizontal: 8, paddingVertical: 4 }),
  icon: viewStyle({ padding: 4 }),
  // Takes a finished colour instead of the theme, so it works with the result of each entry below.
  labelColor: (color: string) => textStyle({ color }),
  /** Each colour has the text colour that is legible on it in the sun. */
  colors: {
    default: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.surface.default,
      textColor: palette.text.primary,
    }),
    info: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.surface.info.default,
      textColor: palette.text.primary,
    }),
    success: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.surface.success.default,
      textColor: palette.text.primary,
    }),
    // The background is the border token, not a surface token as in success, so restyling success
    // borders also changes this tag.
    successInvert: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.border.success,
      textColor: palette.success.contrastText,
    }),
    // The text colour comes from the tokens, while the other two inverted greens take theirs from
    // the palette. A change to palette.success.contrastText does not reach this one.
    successWithDarkGreen: ({ colors: { tokens } }: BaseTheme) => ({
      tagColor: tokens.decorative.darkGreen,
      textColor: tokens.text.contrast,
    }),
    successWithLightGreen: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.decorative.green,
      textColor: palette.success.contrastText,
    }),
    // Uses the hover shade as the resting colour, as error does. Neither tag reacts to a pointer.
    warning: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.surface.warning.hover,
      textColor: palette.text.primary,
    }),
    // Unlike the other inverted tags, this one keeps the primary text colour on its background.
    warningInvert: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.decorative.yellow,
      textColor: palette.text.primary,
    }),
    warningWithOrange: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.decorative.orange,
      textColor: palette.warning.contrastText,
    }),
    error: ({ colors: { tokens, palette } }: BaseTheme) => ({
      tagColor: tokens.surface.error.hover,
      textColor: palette.text.primary,
    }),
    errorInvert: ({ colors: { tokens } }: BaseTheme) => ({
      tagColor: tokens.decorative.red,
      textColor: tokens.text.contrast,
    }),
  },
};
