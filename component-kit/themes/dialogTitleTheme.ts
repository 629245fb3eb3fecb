/*
 * Styles a dialog's title in the primary colour, with a transparent close icon.
 */
import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

export const dialogTitleTheme = {
  closeIconStyle: viewStyle({ backgroundColor: 'transparent' }),
  contentColor: ({ colors: { palette } }: BaseTheme) => palette.primary.main,
};
