import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

const released = (pressedColor: string, color: string) => (pressed: boolean) =>
  pressed ? pressedColor : color;

export const fabTheme = {
  containerStyle: viewStyle({ alignSelf: 'center', overflow: 'hidden', backgroundColor: 'white' }),
  pressable: viewStyle({ alignItems: 'center', justifyContent: 'center' }),
  /** For the text, which fades when the button changes its shape. */
  animatedView: (opacity: number) => viewStyle({ flexDirection: 'row', alignItems: 'center', opacity }),
  pressableExtended: viewStyle({ paddingHorizontal: 15 }),
  icon: textStyle({ fontSize: 24, margin: 0, padding: 0 }),
  label: (color: string) => textStyle({ marginStart: 15, color }),
  shadow: viewStyle({ elevation: 7 }),
  sizes: {
    large: {
      rounded: viewStyle({ width: 56, height: 56, borderRadius: 28 }),
      extended: viewStyle({ height: 48, borderRadius: 24 }),
    },
  },
  androidRipple: ({ colors: { tokens, palette } }: BaseTheme) => ({
    default: tokens.surface.state.active,
    primary: palette.primary.light,
    secondary: palette.secondary.light,
  }),
  androidRippleDisabled: '#ffffff00',
  colors: ({ colors: { tokens, palette } }: BaseTheme) => ({
    default: {
      contentColor: palette.primary.main,
      backgroundColor: released(tokens.surface.default, palette.background.paper),
    },
    primary: {
      contentColor: palette.primary.contrastText,
      backgroundColor: released(palette.primary.activeContained, palette.primary.main),
    },
    secondary: {
      contentColor: palette.secondary.contrastText,
      backgroundColor: released(palette.secondary.light, palette.secondary.main),
    },
  }),
  disabledColor: ({ colors: { tokens } }: BaseTheme) => ({
    contentColor: tokens.icon.disabled,
    backgroundColor: released(tokens.surface.default, tokens.surface.state.disabled),
  }),
};
