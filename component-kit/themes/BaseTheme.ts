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

/** What the styles of a component theme are made from: the colours and the text variants. */
export interface BaseTheme {
  colors: ThemeColors;
  typography: typeof typographyTheme;
}
