/*
 * Styles a round timer with a large text and a subtitle. Only the container scales with the
 * radius.
 */
import type { BaseTheme } from '../BaseTheme';
import { Fonts } from '../Fonts';
import { textStyle, viewStyle } from '../styleOf';

export const timerAnimationTheme = {
  circularProgressContainer: (radius: number) =>
    viewStyle({ width: 2 * radius, height: 2 * radius, alignItems: 'center', justifyContent: 'center' }),
  // The offsets of -20 here and 56 in the subtitle are fixed, unlike those in progressTimerTheme,
  // so another radius can need other values.
  animatedTextStyle: ({ colors: { palette } }: BaseTheme) =>
    textStyle({
      fontFamily: Fonts.noto_semiBold,
      fontSize: 18,
      lineHeight: 24.52,
      letterSpacing: 0.15,
      textAlign: 'center',
      top: -20,
      color: palette.text.primary,
    }),
  subtitleStyle: ({ colors: { palette } }: BaseTheme) =>
    textStyle({
      fontFamily: Fonts.noto_semiBold,
      fontSize: 12,
      textAlign: 'center',
      top: 56,
      color: palette.text.secondary,
    }),
};
