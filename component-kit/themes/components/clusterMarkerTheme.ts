import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const clusterMarkerTheme = {
  outerCircle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      width: 48,
      height: 48,
      borderRadius: 24,
      backgroundColor: `${palette.text.primary}28`,
      alignItems: 'center',
      justifyContent: 'center',
    }),
  innerCircle: ({ colors: { palette } }: BaseTheme, borderColor?: string) =>
    viewStyle({
      width: 36,
      height: 36,
      borderRadius: 18,
      borderWidth: 1.5,
      borderColor: borderColor ?? palette.text.primary,
      backgroundColor: palette.background.paper,
      alignItems: 'center',
      justifyContent: 'center',
      elevation: 4,
      shadowRadius: 10,
      shadowOffset: { width: 0, height: 1 },
      shadowOpacity: 0.12,
      shadowColor: palette.common.black,
    }),
  label: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.text.primary }),
};
