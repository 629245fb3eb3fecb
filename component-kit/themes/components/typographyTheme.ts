/*
 * Defines the font, size and spacing of each text variant, and derives the type of the variant
 * names from the same table. From h6 up to h1 each size is 1.125 times the one before, as in 18 to
 * 20.25. Line heights are about 1.362 times the font size, so 16 gives 21.79; button, with 20 for
 * 14, departs from this.
 */
import type { TextStyle } from 'react-native';
import { Fonts } from '../Fonts';

/**
 * Returns its argument unchanged and exists for the types. Name is inferred from the keys, so each
 * entry is checked as a TextStyle while the exact variant names survive. A plain annotation with
 * string keys would lose them.
 */
function variants<Name extends string>(styles: Record<Name, TextStyle>): Record<Name, TextStyle> {
  return styles;
}

/** The text style of every variant. */
export const typographyTheme = variants({
  h1: { fontFamily: Fonts.noto_regular, fontSize: 32.44, lineHeight: 44, letterSpacing: 0.25 },
  h2: { fontFamily: Fonts.noto_regular, fontSize: 28.83, lineHeight: 39.27 },
  h3: { fontFamily: Fonts.noto_regular, fontSize: 25.63, lineHeight: 34.91 },
  h4: { fontFamily: Fonts.noto_regular, fontSize: 22.78, lineHeight: 31.03, letterSpacing: 0.25 },
  h5: { fontFamily: Fonts.noto_regular, fontSize: 20.25, lineHeight: 27.58 },
  h6: { fontFamily: Fonts.noto_semiBold, fontSize: 18, lineHeight: 24.52, letterSpacing: 0.15 },
  subtitle1: { fontFamily: Fonts.noto_regular, fontSize: 16, lineHeight: 21.79, letterSpacing: 0.1 },
  subtitle2: { fontFamily: Fonts.noto_semiBold, fontSize: 14.22, lineHeight: 19.37, letterSpacing: 0.1 },
  body1: { fontFamily: Fonts.noto_regular, fontSize: 16, lineHeight: 21.79, letterSpacing: 0.5 },
  body2: {
    fontFamily: Fonts.noto_regular,
    fontWeight: 'normal',
    fontSize: 14.22,
    lineHeight: 19.37,
    letterSpacing: 0.25,
  },
  body3: { fontFamily: Fonts.noto_regular, fontSize: 12, lineHeight: 16.34 },
  body1Bold: { fontFamily: Fonts.noto_bold, fontSize: 16, lineHeight: 21.79, letterSpacing: 0.5 },
  body1Semibold: { fontFamily: Fonts.noto_semiBold, fontSize: 16, lineHeight: 21.79, letterSpacing: 0.5 },
  body2Bold: { fontFamily: Fonts.noto_bold, fontSize: 14.22, lineHeight: 19.37, letterSpacing: 0.5 },
  body2Semibold: { fontFamily: Fonts.noto_semiBold, fontSize: 14.22, lineHeight: 19.37, letterSpacing: 0.5 },
  body1Italic: { fontFamily: Fonts.noto_italic, fontSize: 16, lineHeight: 21.79, letterSpacing: 0.5 },
  button: { fontFamily: Fonts.noto_medium, fontSize: 14, lineHeight: 20, letterSpacing: 0.5 },
  caption: { fontFamily: Fonts.noto_regular, fontSize: 8.64, lineHeight: 11.77, letterSpacing: 0.4 },
  overline: { fontFamily: Fonts.noto_regular, fontSize: 11.24, lineHeight: 15.31, letterSpacing: 1.5 },
});

/**
 * Follows the table: a new entry extends this union, and removing one makes the compiler reject
 * code that still names it.
 */
export type TypographyVariant = keyof typeof typographyTheme;
