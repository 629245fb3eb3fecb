/** In layout points: tablets narrower than `mediumSize`, and phones lower than `smallPhone`, are the smaller of their kind. */
export const componentSizesMaxDimension = { mediumSize: 750, smallPhone: 667 } as const;

/** How the device's own names for the way it is held begin. */
export const orientationConstants = { landscape: 'LANDSCAPE', portrait: 'PORTRAIT' } as const;
