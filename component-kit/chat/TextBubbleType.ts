/**
 * Gives the two directions of a bubble both as constants and, under the same name, as their union
 * type.
 */
export const TextBubbleType = { RECEIVED: 'received', SEND: 'send' } as const;

export type TextBubbleType = (typeof TextBubbleType)[keyof typeof TextBubbleType];
