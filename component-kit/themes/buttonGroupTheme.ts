/** Nothing of its own: the component draws with its defaults. */
export const buttonGroupTheme = {};
