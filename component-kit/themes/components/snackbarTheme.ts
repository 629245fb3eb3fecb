/*
 * Styles a snackbar for four layout variants. The variant sets the width of the container, and the
 * flag for a longer action sets how message and action are arranged inside it.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const snackbarTheme = {
  // No edge is set here, so the caller has to say where on the screen the absolute container goes.
  containerStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      position: 'absolute',
      zIndex: 10,
      paddingHorizontal: 16,
      backgroundColor: palette.background.snackbarBackground,
      borderRadius: 4,
      elevation: 6,
    }),
  variantContainerStyle: {
    default: viewStyle({ alignSelf: 'center' }),
    singleLine: viewStyle({ width: '100%' }),
    multiLine: viewStyle({ width: '100%' }),
    longerAction: viewStyle({ width: '100%' }),
  },
  // A longer action goes on its own line under the message, where longerActionStyle moves it to
  // the end. Otherwise the two share a row.
  animatedVariantViewStyle: (isLongerAction: boolean) =>
    isLongerAction
      ? viewStyle({ flexDirection: 'column' })
      : viewStyle({ flexDirection: 'row', alignItems: 'center' }),
  animatedViewStyle: viewStyle({ paddingVertical: 8, justifyContent: 'space-between' }),
  noActionStyle: viewStyle({ paddingVertical: 15 }),
  messageStyle: textStyle({ flex: 1 }),
  // Uses the paper background as text colour, so a change to that background also recolours the
  // message.
  messageColor: ({ colors: { palette } }: BaseTheme) => palette.background.paper,
  actionContainerStyle: viewStyle({ flexDirection: 'row', alignItems: 'center' }),
  longerActionStyle: viewStyle({ alignSelf: 'flex-end' }),
  actionButtonStyle: ({ colors: { palette } }: BaseTheme) =>
    textStyle({ fontSize: 16, color: palette.secondary.main }),
  actionIconButton: viewStyle({ backgroundColor: 'transparent' }),
  actionIconStyle: ({ colors: { palette } }: BaseTheme) => ({ color: palette.common.white }),
};
