import { createContext, useContext } from 'react';
import { lightTheme } from './lightTheme';
import type { Theme } from './themeRegistry';

export const ThemeContext = createContext<Theme>(lightTheme);

/** The installed theme; a component finds its own entry under its name (`theme.Button`). */
export function useTheme(): Theme {
  return useContext(ThemeContext);
}
