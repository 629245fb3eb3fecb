import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const buttonTheme = {
  containerStyle: viewStyle({ borderRadius: 50 }),
  buttonStyle: viewStyle({ borderRadius: 50, paddingHorizontal: 16, paddingVertical: 0 }),
  variantStyle: ({ colors: { tokens } }: BaseTheme) => ({
    contained: viewStyle({ backgroundColor: tokens.primaryAction.default }),
    containedDestructive: viewStyle({ backgroundColor: tokens.destructiveAction.default }),
    outlined: viewStyle({
      borderWidth: 1,
      borderColor: tokens.border.secondary.default,
      backgroundColor: tokens.secondaryAction.default,
    }),
  }),
  titleStyle: ({ colors: { tokens } }: BaseTheme) => ({
    contained: textStyle({ color: tokens.text.contrast }),
    containedDestructive: textStyle({ color: tokens.text.contrast }),
    outlined: textStyle({ color: tokens.text.primary }),
    textDestructive: textStyle({ color: tokens.destructiveAction.default }),
  }),
  rippleColor: ({ colors: { tokens } }: BaseTheme) => ({
    contained: tokens.primaryAction.focus,
    containedDestructive: tokens.destructiveAction.focus,
    outlined: tokens.secondaryAction.focus,
    text: tokens.surface.state.selected,
    textDestructive: tokens.surface.error.alternate,
  }),
  disabledTitleStyle: ({ colors: { tokens } }: BaseTheme) => textStyle({ color: tokens.text.disabled }),
  disabledButtonStyle: ({ colors: { tokens } }: BaseTheme) => ({
    contained: viewStyle({ backgroundColor: tokens.primaryAction.disabled }),
    containedDestructive: viewStyle({ backgroundColor: tokens.primaryAction.disabled }),
    outlined: viewStyle({
      borderColor: tokens.border.disabled,
      backgroundColor: tokens.secondaryAction.disabled,
    }),
  }),
  sizes: {
    title: { small: 14, medium: 14, large: 20 },
    button: { small: 32, medium: 36, large: 44 },
  },
  leftIconStyle: viewStyle({ marginEnd: 8 }),
  rightIconStyle: viewStyle({ marginStart: 8 }),
};
