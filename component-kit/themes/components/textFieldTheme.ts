/*
 * Styles a text field with a label, an input box and an error message. The box starts from
 * inputContainerStyle, and the focus or error styles are laid over it, so they have to come later
 * in the style list.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

/**
 * The heights add up: a label of 19, its margin of 4 and a box of 44 make the minimum of 67. The
 * 91 with an error leaves 24 more for the message.
 */
export const textFieldTheme = {
  containerStyle: viewStyle({ minHeight: 67, paddingHorizontal: 0 }),
  containerWithErrorStyle: viewStyle({ height: 91 }),
  errorStyle: textStyle({ marginTop: 0, marginLeft: 0, height: 0 }),
  // The box grows with its text from 44 to at most 88, twice the minimum.
  inputContainerStyle: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({
      backgroundColor: tokens.surface.default,
      alignItems: 'flex-end',
      borderWidth: 1,
      minHeight: 44,
      maxHeight: 88,
      borderRadius: 4,
      borderColor: tokens.border.secondary.default,
    }),
  inputContainerStyleFocus: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({ borderWidth: 2, borderBottomWidth: 2, borderColor: tokens.border.primary.active }),
  inputContainerStyleError: viewStyle({ borderWidth: 2, borderBottomWidth: 2 }),
  // Only the colour; the thicker border comes from inputContainerStyleError, so an error needs
  // both.
  errorBorderColor: ({ colors: { tokens } }: BaseTheme) => viewStyle({ borderColor: tokens.border.error }),
  inputStyle: textStyle({ marginHorizontal: 12, paddingStart: 0, marginBottom: -2 }),
  labelStyle: textStyle({ height: 19, marginBottom: 4 }),
  leftIconContainerStyle: viewStyle({ alignSelf: 'flex-start' }),
  primaryTextColor: ({ colors: { tokens } }: BaseTheme) => textStyle({ color: tokens.text.primary }),
  errorTextColor: ({ colors: { tokens } }: BaseTheme) => textStyle({ color: tokens.text.error }),
  errorMessageContainer: viewStyle({ flexDirection: 'row', alignItems: 'center' }),
  passwordIconColor: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ color: tokens.primaryAction.default }),
};
