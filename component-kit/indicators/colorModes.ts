/**
 * Names the two colour modes; the type follows from the keys.
 */
export const colorModes = { lightMode: 'lightMode', darkMode: 'darkMode' } as const;

export type ColorMode = keyof typeof colorModes;
