// These components have nothing of their own: they draw with their defaults.
export const backdropTheme = {};
export const buttonGroupTheme = {};
export const imageTheme = {};
export const pricingTheme = {};
export const ratingTheme = {};
export const searchBarTheme = {};
export const sliderTheme = {};
export const socialIconTheme = {};
export const tileTheme = {};
export const tooltipTheme = {};
