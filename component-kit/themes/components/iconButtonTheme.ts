import type { ViewStyle } from 'react-native';
import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

const circle = (diameter: number, borderRadius: number): ViewStyle => ({
  width: diameter,
  height: diameter,
  borderRadius,
});

/** The background of a button, pressed or not. */
const background =
  (released: string, pressed: string, border?: ViewStyle) =>
  (isPressed: boolean): ViewStyle => ({ backgroundColor: isPressed ? pressed : released, ...border });

export const iconButtonTheme = {
  pressable: viewStyle({ alignItems: 'center', justifyContent: 'center' }),
  containerSizes: {
    small: circle(32, 20),
    medium: circle(36, 20),
    large: circle(40, 20),
    xlarge: circle(56, 28),
  },
  iconSize: { small: 16, medium: 24, large: 24, xlarge: 24 },
  iconTextPadding: viewStyle({ marginTop: 4 }),
  colors: ({ colors: { tokens } }: BaseTheme) => ({
    activity: {
      icon: tokens.icon.contrast,
      iconContainer: background(tokens.primaryAction.activity, tokens.primaryAction.focus),
    },
    registration: {
      icon: tokens.icon.primary,
      pressedIcon: tokens.icon.contrast,
      iconContainer: background(tokens.primaryAction.registration, tokens.primaryAction.focus),
    },
    text: {
      icon: tokens.primaryAction.default,
      iconContainer: background(tokens.background.primary, tokens.surface.state.active),
    },
    contained: {
      icon: tokens.icon.contrast,
      iconContainer: background(tokens.primaryAction.default, tokens.primaryAction.focus),
    },
    outlined: {
      icon: tokens.icon.primary,
      iconContainer: background(tokens.secondaryAction.default, tokens.secondaryAction.focus, {
        borderWidth: 1,
        borderColor: tokens.border.disabled,
      }),
    },
    avatar: {
      icon: tokens.icon.primary,
      iconContainer: background(tokens.background.secondary, tokens.background.secondary),
    },
  }),
  disabled: ({ colors: { tokens } }: BaseTheme) => ({
    icon: tokens.icon.disabled,
    text: viewStyle({ backgroundColor: 'transparent' }),
    contained: viewStyle({ backgroundColor: tokens.primaryAction.disabled }),
    outlined: viewStyle({
      backgroundColor: tokens.secondaryAction.disabled,
      borderWidth: 1,
      borderColor: tokens.border.disabled,
    }),
  }),
};
