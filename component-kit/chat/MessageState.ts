/** How far a message of the driver has come. */
export const MessageState = {
  SENDING: 'Sending',
  SENT: 'Sent',
  DELIVERED: 'Delivered',
  READ: 'Read',
  FAILED: 'Failed',
} as const;

export type MessageState = (typeof MessageState)[keyof typeof MessageState];
