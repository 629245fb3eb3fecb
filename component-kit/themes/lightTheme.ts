import { palette } from './palette';
import type { Theme } from './themeRegistry';
import { themeRegistry } from './themeRegistry';
import { tokens } from './tokens';

/** Copies the getters themselves: spreading the object would call them all. */
const componentThemes = Object.defineProperties(
  {} as typeof themeRegistry,
  Object.getOwnPropertyDescriptors(themeRegistry),
);

export const lightTheme: Theme = Object.assign(componentThemes, {
  colors: {
    themeName: 'Default light theme',
    palette,
    tokens,
    primary: '#0070B4',
    disabled: '#D8D8D8',
  },
});
