import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const circularProgressTheme = {
  /** The layer of a spinner that covers the screen. */
  backdropStyle: viewStyle({ padding: 0, backgroundColor: 'transparent', elevation: 0 }),
  colors: {
    default: ({ colors }: BaseTheme) => colors.palette.primary.contrastText,
    primary: ({ colors }: BaseTheme) => colors.palette.primary.main,
  },
  descriptionStyle: textStyle({ paddingBottom: 24, alignSelf: 'center' }),
};
