import type { BaseTheme } from '../BaseTheme';

export const checkBoxTheme = {
  sizes: { small: 16, medium: 24 },
  uncheckedColor: ({ colors }: BaseTheme) => colors.tokens.icon.secondary,
  checkedColor: ({ colors }: BaseTheme) => colors.tokens.interactive.active.default,
};
