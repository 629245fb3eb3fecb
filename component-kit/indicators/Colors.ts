import type { ColorMode } from './colorModes';

// Placeholder: the colours of this table are not written yet.
export const Colors: Record<ColorMode, Record<string, string>> = { lightMode: {}, darkMode: {} };
