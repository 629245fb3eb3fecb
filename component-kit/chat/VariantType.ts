/** The text variants of a message. */
export const VariantType = { DEFAULT: 'body1', LINK: 'body2' } as const;

export type VariantType = (typeof VariantType)[keyof typeof VariantType];
