/*
 * Styles a radio button as two nested circles in two sizes. The outer one is a bordered ring and
 * the inner one is the dot.
 */
import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

/**
 * Half the diameter as corner radius turns the square into a circle: 28 gives 14.
 */
const circle = (diameter: number) =>
  viewStyle({ width: diameter, height: diameter, borderRadius: diameter / 2 });

/**
 * Sizes in React Native include the border, so a centred medium dot leaves a gap of (28 - 2 - 20)
 * / 2 = 3, and a small one leaves 2.
 */
export const radioTheme = {
  outerCircle: {
    positioning: viewStyle({ alignItems: 'center', justifyContent: 'center' }),
    sizes: {
      medium: viewStyle({ ...circle(28), borderWidth: 1 }),
      small: viewStyle({ ...circle(20), borderWidth: 1 }),
    },
    // The checked flag affects only primary; disabled keeps the same border either way.
    colors: ({ colors: { palette } }: BaseTheme, checked: boolean) => ({
      primary: viewStyle({
        borderColor: checked ? palette.primary.main : palette.action.border,
        backgroundColor: palette.background.paper,
      }),
      disabled: viewStyle({
        borderColor: palette.action.border,
        backgroundColor: palette.background.paper,
      }),
    }),
  },
  innerCircle: {
    sizes: { medium: circle(20), small: circle(14) },
    colors: ({ colors: { palette } }: BaseTheme) => ({
      primary: palette.primary.main,
      disabled: palette.action.disabled,
    }),
  },
};
