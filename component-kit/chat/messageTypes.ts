export const LinkTypes = { url: 'url', latlng: 'latlng' } as const;

export type LinkTypes = (typeof LinkTypes)[keyof typeof LinkTypes];

/** The type of a quoted message. */
export const ReplyMessageType = { Text: 'text', Media: 'image', Document: 'file' } as const;

export type ReplyMessageType = (typeof ReplyMessageType)[keyof typeof ReplyMessageType];

/** The text variants of a quoted message. */
export const ReplyVariantType = { default: 'body1', link: 'body2', secondaryText: 'body3' } as const;

export type ReplyVariantType = (typeof ReplyVariantType)[keyof typeof ReplyVariantType];

/** The author of a message. */
export const RoleType = { driver: 'driver', dispatcher: 'dispatcher' } as const;

export type RoleType = (typeof RoleType)[keyof typeof RoleType];

export const TextBubbleType = { RECEIVED: 'received', SEND: 'send' } as const;

export type TextBubbleType = (typeof TextBubbleType)[keyof typeof TextBubbleType];

/** The text variants of a message. */
export const VariantType = { DEFAULT: 'body1', LINK: 'body2' } as const;

export type VariantType = (typeof VariantType)[keyof typeof VariantType];

/** "preview" is a tile in a chat bubble, "view" a picture that fills its parent. */
export const variantType = { PREVIEW: 'preview', VIEW: 'view' } as const;

export type PdfVariantType = (typeof variantType)[keyof typeof variantType];

/** The delivery status of a message from the driver. */
export const MessageState = {
  /** Waits for the network. */
  WAITING: 'Waiting',
  SENDING: 'Sending',
  SENT: 'Sent',
  DELIVERED: 'Delivered',
  READ: 'Read',
  FAILED: 'Failed',
} as const;

export type MessageState = (typeof MessageState)[keyof typeof MessageState];
