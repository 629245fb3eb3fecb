import type { ReactNode } from 'react';
import type { Theme } from './themeRegistry';
import { ThemeContext } from './useTheme';

interface ThemeProviderProps {
  theme: Theme;
  children?: ReactNode;
}

/** Sets the theme for all its children. */
export function ThemeProvider({ theme, children }: ThemeProviderProps) {
  return <ThemeContext value={theme}>{children}</ThemeContext>;
}
