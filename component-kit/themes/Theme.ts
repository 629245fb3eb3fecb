import type { ThemeColors } from './BaseTheme';
import type { themeRegistry } from './themeRegistry';

/** The component theme of every component under its name, and the colours. */
export type Theme = typeof themeRegistry & { colors: ThemeColors };
