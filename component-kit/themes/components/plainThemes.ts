// These components have no styles of their own.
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
