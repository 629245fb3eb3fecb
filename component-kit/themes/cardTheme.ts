/*
 * Makes the styles of a card's three variants from the theme.
 */
import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

export const cardTheme = {
  containerStyle: ({ colors: { tokens } }: BaseTheme) => {
    // Shared by all three variants, so a change here reaches each of them.
    const surface = viewStyle({ borderRadius: 4, backgroundColor: tokens.surface.default });
    return {
      default: surface,
      outlined: viewStyle({
        ...surface,
        borderWidth: 1,
        borderColor: tokens.border.secondary.alternate,
      }),
      elevated: viewStyle({
        ...surface,
        shadowOffset: { width: 0, height: 1 },
        shadowRadius: 3,
        shadowOpacity: 0.12,
        elevation: 4,
      }),
    };
  },
};
