import { applyObjectPatch } from '../utils/applyObjectPatch';
import { palette } from './palette';
import type { Theme } from './Theme';
import { themeRegistry } from './themeRegistry';
import { tokens } from './tokens';

export const lightTheme: Theme = applyObjectPatch(themeRegistry, {
  colors: {
    themeName: 'Default light theme',
    palette,
    tokens,
    primary: '#0070B4',
    disabled: '#D8D8D8',
  },
});
