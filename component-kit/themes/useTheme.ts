import { createContext, useContext } from 'react';
import { lightTheme } from './lightTheme';
import type { Theme } from './themeRegistry';

export const ThemeContext = createContext<Theme>(lightTheme);

/** The current theme. A component finds its styles under its name, such as `theme.Button`. */
export function useTheme(): Theme {
  return useContext(ThemeContext);
}
