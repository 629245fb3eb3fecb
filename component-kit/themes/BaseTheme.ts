import type { typographyTheme } from './components/typographyTheme';
import type { palette } from './palette';
import type { tokens } from './tokens';

export interface ThemeColors {
  themeName: string;
  palette: typeof palette;
  tokens: typeof tokens;
  primary: string;
  disabled: string;
}

/** The part of the theme from which the styles of the components are made. */
export interface BaseTheme {
  colors: ThemeColors;
  typography: typeof typographyTheme;
}
