/** The text variants of a quoted message. */
export const ReplyVariantType = { default: 'body1', link: 'body2', secondaryText: 'body3' } as const;

export type ReplyVariantType = (typeof ReplyVariantType)[keyof typeof ReplyVariantType];
