/*
 * Computes the styles of a circular timer from the ring's radius, its line width and a variant
 * name. The three predicates classify the variant, and lineHeight and subtitleTop turn that into
 * numbers for the text styles. The same radius, width and variant must go to all the styles of one
 * timer, or the texts and the divider no longer line up.
 */
import type { BaseTheme } from '../BaseTheme';
import { Fonts } from '../Fonts';
import { textStyle, viewStyle } from '../styleOf';

const isDescription = (variant?: string) => variant === 'description';
const isFraction = (variant?: string) => variant === 'fraction';
const hasTopText = (variant?: string) => variant === 'topValueDescription';

/**
 * The main text has a font size of 16 in each case. A fraction or a text with a line above it gets
 * the tight 16.34, and an unknown or undefined variant gets 21.79.
 */
function lineHeight(variant?: string): number {
  if (isDescription(variant)) return 30.79;
  return hasTopText(variant) || isFraction(variant) ? 16.34 : 21.79;
}

/**
 * With radius 40 and width 8, a description or fraction gives 42, topValueDescription gives 48,
 * and other variants give 44.
 */
function subtitleTop(variant: string | undefined, radius: number, width: number): number {
  if (isDescription(variant) || isFraction(variant)) return radius + width / 4;
  return hasTopText(variant) ? radius + width : radius + width / 2;
}

/** A ring with texts. Their positions depend on its radius and line width. */
export const progressTimerTheme = {
  circularProgressContainer: (radius: number) =>
    viewStyle({
      width: 2 * radius,
      height: 2 * radius,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: 'white',
    }),
  // Radius 40 and width 8 give a top of 24. With the default relative position, that is a shift
  // down from where the layout puts the text.
  animatedTextStyle: (
    variant: string | undefined,
    { colors: { tokens } }: BaseTheme,
    radius: number,
    width: number,
  ) =>
    textStyle({
      fontFamily: Fonts.noto_semiBold,
      fontSize: 16,
      lineHeight: lineHeight(variant),
      letterSpacing: 0.5,
      textAlign: 'center',
      top: (radius + width) / 2,
      color: tokens.text.primary,
    }),
  subtitleStyle: (
    variant: string | undefined,
    { colors: { tokens } }: BaseTheme,
    radius: number,
    width: number,
  ) =>
    textStyle({
      fontFamily: Fonts.noto_semiBold,
      fontSize: 12,
      textAlign: 'center',
      top: subtitleTop(variant, radius, width),
      color: tokens.text.secondary,
    }),
  // The line is as long as the radius. Placed absolutely in a container of radius 40, it runs from
  // 20 to 60 of the 80, which centres it.
  dividerStyle: (radius: number, variant: string | undefined, width: number) =>
    viewStyle({
      top: hasTopText(variant) ? radius + width : radius,
      height: 1,
      width: radius,
      left: radius / 2,
    }),
  // Subtracting the width moves this text up, while hasTopText moves the divider and the subtitle
  // down to radius + width.
  topValueDescription: ({ colors: { tokens } }: BaseTheme, radius: number, width: number) =>
    textStyle({
      fontFamily: Fonts.noto_semiBold,
      fontSize: 12,
      textAlign: 'center',
      top: radius - width,
      color: tokens.text.secondary,
    }),
  scoreBlockTimer: ({ colors: { tokens } }: BaseTheme, top: number) =>
    textStyle({
      fontFamily: Fonts.noto_semiBold,
      fontSize: 16,
      textAlign: 'center',
      top,
      color: tokens.text.primary,
    }),
  // Values are plain colours, not styles.
  strokeColorStyle: ({ colors: { tokens, palette } }: BaseTheme) => ({
    warning: tokens.border.warning,
    error: tokens.border.error,
    info: tokens.border.info,
    infoInvert: palette.info.main,
    success: tokens.border.success,
    successInvert: tokens.decorative.darkGreen,
    celadonGreen: tokens.decorative.green,
    flaxYellow: tokens.decorative.yellow,
    flaxOrange: tokens.decorative.orange,
    errorInvert: tokens.decorative.red,
  }),
};
