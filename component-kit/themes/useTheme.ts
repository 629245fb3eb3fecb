import { useContext } from 'react';
import type { Theme } from './Theme';
import { ThemeContext } from './ThemeContext';

/** The installed theme; a component finds its own entry under its name (`theme.Button`). */
export function useTheme(): Theme {
  return useContext(ThemeContext);
}
