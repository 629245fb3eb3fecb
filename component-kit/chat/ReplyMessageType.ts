/** What a quoted message was. */
export const ReplyMessageType = { Text: 'text', Media: 'image', Document: 'file' } as const;

export type ReplyMessageType = (typeof ReplyMessageType)[keyof typeof ReplyMessageType];
