import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

const sizes = {
  small: { default: { width: 38, height: 45 }, selected: { width: 51, height: 63 } },
  medium: { default: { width: 44, height: 53 }, selected: { width: 63, height: 80 } },
};

export const markerTheme = {
  containerStyle: viewStyle({ alignItems: 'center' }),
  /** The size on the screen. */
  sizes: {
    small: { static: sizes.small, dynamic: sizes.small },
    medium: { static: sizes.medium, dynamic: sizes.medium },
  },
  navigation: { width: 64, height: 64 },
  markerViewStyle: viewStyle({ marginBottom: -12 }),
  // All positions are in the units of the drawing.
  iconPosition: (isText: boolean) => (isText ? { x: 16.5, y: 25 } : { x: 22.5, y: 25 }),
  unselectedIconPosition: { y: 1.5 },
  statusIconPosition: (variant: string, statusIcon: unknown) =>
    variant === 'dynamic' && !statusIcon ? { x: 3.5, y: 6 } : { x: 6, y: 6 },
  statusIconSize: 15,
  iconContainerStyle: viewStyle({ alignItems: 'flex-start', margin: 0, padding: 0 }),
  iconText: ({ colors: { palette } }: BaseTheme, onDark: boolean, iconColor?: string) =>
    textStyle(
      onDark
        ? { color: iconColor ?? palette.primary.contrastText, fontSize: 16 }
        : { color: iconColor ?? palette.text.primary, fontSize: 18 },
    ),
  iconTextContainer: viewStyle({
    width: 35,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF00',
  }),
  label: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({
      color: tokens.text.primary,
      textShadowColor: tokens.border.contrast,
      textShadowRadius: 1,
      textShadowOffset: { width: 2, height: 2 },
    }),
  shadowStyle: textStyle({ position: 'absolute', top: 0, bottom: 0, left: 0, right: 0 }),
  shadowStyle1: textStyle({ textShadowOffset: { width: -2, height: -2 } }),
  shadowStyle2: textStyle({ textShadowOffset: { width: -2, height: 2 } }),
  shadowStyle3: textStyle({ textShadowOffset: { width: 2, height: -2 } }),
};
