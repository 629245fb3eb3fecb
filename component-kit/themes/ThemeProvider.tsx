import type { ReactNode } from 'react';
import type { Theme } from './themeRegistry';
import { ThemeContext } from './useTheme';

interface ThemeProviderProps {
  theme: Theme;
  children?: ReactNode;
}

/** Installs a theme for everything inside. */
export function ThemeProvider({ theme, children }: ThemeProviderProps) {
  return <ThemeContext value={theme}>{children}</ThemeContext>;
}
