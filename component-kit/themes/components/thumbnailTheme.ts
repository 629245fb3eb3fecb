import type { BaseTheme } from '../BaseTheme';
import { imageStyle, viewStyle } from '../styleOf';

export const thumbnailTheme = {
  thumbnailStyle: (wrap = false, last = false) =>
    viewStyle({
      elevation: 5,
      // Without a shadow, a scanned page would not stand out from the white background.
      shadowOpacity: 0.1,
      shadowRadius: 4,
      shadowOffset: { width: 0, height: 1 },
      ...(wrap
        ? { marginStart: 0, marginBottom: 8, marginEnd: 8 }
        : { marginStart: 8, marginBottom: 0, marginEnd: last ? 16 : 0 }),
    }),
  /** The delete badge. */
  iconButtonStyle: ({ colors: { palette } }: BaseTheme, medium: boolean) =>
    viewStyle({
      position: 'absolute',
      top: medium ? 8 : 3,
      end: medium ? 8 : 3,
      borderRadius: medium ? 50 : 10,
      backgroundColor: medium ? palette.error.contrastText : palette.error.main,
      alignItems: 'center',
      justifyContent: 'center',
    }),
  badgeIconColor: ({ colors: { palette } }: BaseTheme, medium: boolean) =>
    medium ? palette.text.secondary : palette.primary.contrastText,
  imageStyle: (medium: boolean) => imageStyle({ borderRadius: medium ? 4 : 2, height: medium ? 112 : 56 }),
  sizes: { small: { width: 56, height: 56 }, medium: { width: 104, height: 112 } },
  /** The size of the icon that stands for a document. */
  iconSizes: { small: { width: 19, height: 20 }, medium: { width: 40, height: 40 } },
};
