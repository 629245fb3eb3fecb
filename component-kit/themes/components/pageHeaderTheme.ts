/*
 * Styles a page header. Plain entries are built once when the module loads, while entries that
 * need theme colours or the device type are functions to call at render time.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const pageHeaderTheme = {
  containerStyle: viewStyle({ flexDirection: 'row' }),
  iconStyle: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({ marginEnd: 16, borderColor: tokens.border.secondary.default }),
  avatarStyle: viewStyle({ marginEnd: 16 }),
  subtitleStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ color: tokens.text.secondary, marginTop: 4 }),
  // Only the exact string 'tablet' gives a row. Anything else, an unknown device type included,
  // falls back to a column.
  centerContainerStyle: (deviceType: string) =>
    viewStyle({ flexDirection: deviceType === 'tablet' ? 'row' : 'column' }),
  actionButtonContainerStyle: viewStyle({ flexDirection: 'row', flexWrap: 'wrap' }),
  actionButtonMargin: { phone: viewStyle({ marginTop: 16 }), tablet: viewStyle({ marginEnd: 16 }) },
  actionButtonStyle: viewStyle({ marginStart: 8 }),
  chipContainerStyle: viewStyle({ flexDirection: 'row', alignItems: 'center' }),
};
