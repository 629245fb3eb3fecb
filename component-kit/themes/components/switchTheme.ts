/*
 * Colours a switch for its on and off states, which are the true and false keys of the track.
 */
import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const switchTheme = {
  /** For a box that the caller draws around the switch. */
  containerStyle: viewStyle({ alignItems: 'center', justifyContent: 'center', flex: 1, marginEnd: 150 }),
  trackColor: ({ colors: { tokens } }: BaseTheme) => ({
    false: tokens.interactive.inactive.background,
    true: tokens.interactive.active.background,
  }),
  // Off uses the default surface colour, not an interactive one.
  thumbColor: ({ colors: { tokens } }: BaseTheme, on: boolean) =>
    on ? tokens.interactive.active.default : tokens.surface.default,
  // Undefined leaves the native background as it is.
  ios_backgroundColor: (flag: boolean, { colors: { palette } }: BaseTheme) =>
    flag ? palette.secondary.contrastText : undefined,
};
