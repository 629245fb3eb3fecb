/*
 * Styles for an app bar 56 high that clips its content.
 */
import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const appBarTheme = {
  containerStyle: viewStyle({
    height: 56,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    paddingTop: 0,
  }),
  colors: {
    // The three entries return an object with a `background` key, which is not a style property,
    // so it cannot be passed on as a style.
    default: ({ colors: { palette } }: BaseTheme) => ({ background: palette.background.paper }),
    warning: ({ colors: { palette } }: BaseTheme) => ({ background: palette.warning.main }),
    error: ({ colors: { palette } }: BaseTheme) => ({ background: palette.error.main }),
  },
};
