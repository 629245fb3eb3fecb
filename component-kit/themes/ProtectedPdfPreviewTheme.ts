/*
 * Styles for a centred box with a lock icon, an info text and a button title. Entries that need
 * colours are functions of the theme, while the others are fixed.
 */
import type { BaseTheme } from './BaseTheme';
import { textStyle, viewStyle } from './styleOf';

export const ProtectedPdfPreviewTheme = {
  container: ({ colors }: BaseTheme) =>
    viewStyle({
      flex: 1,
      flexDirection: 'column',
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.tokens.surface.neutral.alternate,
      padding: 20,
      minHeight: 120,
      minWidth: 120,
    }),
  iconWrapper: viewStyle({ alignItems: 'center', marginBottom: 12 }),
  // Gives a plain colour, not a style object.
  lockIcon: ({ colors }: BaseTheme) => colors.palette.text.secondary,
  info: ({ colors }: BaseTheme) => textStyle({ color: colors.palette.text.primary }),
  buttonTitle: ({ colors }: BaseTheme) => textStyle({ color: colors.tokens.primaryAction.hover }),
};
