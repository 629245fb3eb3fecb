import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const labelCircularProgressTheme = {
  colors: {
    default: ({ colors }: BaseTheme) => colors.palette.primary.contrastText,
    primary: ({ colors }: BaseTheme) => colors.palette.primary.main,
  },
  labelProgressStyle: viewStyle({
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
  }),
};
