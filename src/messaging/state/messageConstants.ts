export const messagingLoadStates = {
  init: 'init',
  ready: 'ready',
  success: 'success',
  fail: 'fail',
} as const;

export type MessagingLoadState = keyof typeof messagingLoadStates;

/** The statuses and kinds of messages, as the backend and the database write them. */
export const messageStatusType = {
  sent: 'sent',
  received: 'DELIVERED',
  read: 'READ',
  replied: 'REPLIED',
  treated: 'TREATED',
  error: 'error',
  messageRead: 'message_read',
  messageReceived: 'message_received',
  notRead: 'Not Read',
  notReceived: 'Not Received',
  outbox: 'Outbox',
  inbox: 'Inbox',
  sending: 'sending',
} as const;

const readStatuses: readonly unknown[] = [
  messageStatusType.read,
  messageStatusType.replied,
  messageStatusType.treated,
];

/** Whether the backend's status is that of a message that somebody has read. It has many for the others. */
export const isReadStatus = (status: unknown): boolean => readStatuses.includes(status);

/** The statuses as the driver sees them. */
export const textBubbleStatusTypes = {
  sending: 'Sending',
  delivered: 'Delivered',
  read: 'Read',
  failed: 'Failed',
  received: 'received',
} as const;

/** The reports about a message to the backend. */
export const updateStatusTypes = {
  delivered: 'delivered',
  read: 'read',
  replied: 'replied',
  deleted: 'deleted',
  favorite: 'favorite',
} as const;

export type UpdateStatus = keyof typeof updateStatusTypes;

export const messagingDbUpdateTypes = {
  UPDATE_FAVORITE: 'UPDATE_FAVORITE',
  UPDATE_RECEIVE_STATUS: 'UPDATE_RECEIVE_STATUS',
  UPDATE_INBOX_READ_STATUS: 'UPDATE_INBOX_READ_STATUS',
  UPDATE_OUTBOX_READ_STATUS: 'UPDATE_OUTBOX_READ_STATUS',
  UPDATE_MESSAGEID: 'UPDATE_MESSAGEID',
  UPDATE_UNSENT_STATUS: 'UPDATE_UNSENT_STATUS',
  DELETE_FAVORITE: 'DELETE_FAVORITE',
  DELETE_MESSAGE: 'DELETE_MESSAGE',
  DELETE_UNSENT: 'DELETE_UNSENT',
  UPDATE_REPLY_MESSAGE_ID: 'UPDATE_REPLY_MESSAGE_ID',
} as const;

export type MessagingDbUpdateType = keyof typeof messagingDbUpdateTypes;

export const bubbleTypes = { received: 'received', sent: 'sent' } as const;

export const attachmentType = { image: 'image', document: 'document' } as const;

/** Options for all attachments together. */
export const actionTypes = { change: 'change', removeAll: 'removeAll' } as const;

/** The words with which a bubble replaces a web address and a position. */
export const messageType = { viewlink: 'View link', navigate: 'Navigate' } as const;

export const imageSource = { CAMERA: 'camera', GALLERY: 'gallery', SCANNER: 'scanner' } as const;

/** The reasons why a snackbar closes. */
export const snackbarEventTypes = {
  timeOut: 'timeout',
  clickAway: 'clickaway',
  actionClick: 'actionclick',
} as const;

export const permissionTypes = { block: 'blocked', denied: 'denied', granted: 'granted' } as const;

/** In a message, the backend wants this text for the asset. */
export const messagingString = 'string';

export const messagingTabs = { messages: 0, favorites: 1 } as const;
