/**
 * Maps each size name to itself, typed as exact literals.
 */
export const componentSizes = { small: 'small', medium: 'medium', large: 'large' } as const;
