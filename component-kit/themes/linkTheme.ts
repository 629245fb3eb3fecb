/*
 * Picks a link's colour from the theme tokens by its state, and its underline by its type.
 */
import type { BaseTheme } from './BaseTheme';
import { textStyle } from './styleOf';

export const linkTheme = {
  linkColor: ({ colors: { tokens } }: BaseTheme, pressed = false, disabled = false): string => {
    // Checked first, so a disabled link stays pale even while pressed.
    if (disabled) return tokens.text.disabled;
    return pressed ? tokens.primaryAction.active : tokens.primaryAction.default;
  },
  linkTypeStyle: {
    default: textStyle({ textDecorationLine: 'underline' }),
    alternate: textStyle({ textDecorationLine: 'none' }),
  },
};
