/*
 * Styles for an alert with an icon, texts, a link and actions. The colour maps share the keys
 * `info`, `warning`, `error` and `success`, so one severity can pick its colour from each of them.
 * A new severity needs an entry in every map.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const alertTheme = {
  containerStyle: viewStyle({ padding: 8, flexDirection: 'row' }),
  containerBackgroundColor: ({ colors: { tokens } }: BaseTheme) => ({
    info: tokens.surface.info.alternate,
    warning: tokens.surface.warning.alternate,
    error: tokens.surface.error.alternate,
    success: tokens.surface.success.alternate,
  }),
  // `warning` takes a decorative colour, while the other three take icon colours.
  iconColor: ({ colors: { tokens } }: BaseTheme) => ({
    info: tokens.icon.info,
    warning: tokens.decorative.brown,
    error: tokens.icon.error,
    success: tokens.icon.success,
  }),
  childContainerStyle: viewStyle({ marginStart: 8, flex: 1, justifyContent: 'center' }),
  titleStyle: textStyle({ marginBottom: 8 }),
  messageStyle: textStyle({ fontSize: 16 }),
  linkStyle: textStyle({ paddingTop: 8, alignSelf: 'flex-start', textDecorationLine: 'underline' }),
  actionButtonsStyle: viewStyle({ flexDirection: 'row', marginTop: 8 }),
  closeStyle: viewStyle({ backgroundColor: 'transparent', marginStart: 8 }),
  // An object with a colour, unlike the maps above, and independent of the severity.
  iconStyle: ({ colors: { palette } }: BaseTheme) => ({ color: palette.text.primary }),
  /** Also used by screens for their own marks. */
  textColor: ({ colors: { tokens } }: BaseTheme) => ({
    info: tokens.text.primary,
    warning: tokens.text.primary,
    error: tokens.text.primary,
    success: tokens.text.primary,
  }),
};
