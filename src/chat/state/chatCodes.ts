/** The code tables that the whole chat shares. Their values are stored, and the chat service uses them, too. */

type ValueOf<Table> = Table[keyof Table];

/** Keys that the chat shares with the handling of pushes. The two tokens are in the secure store. */
export const USER_TOKEN = 'MF_USER_TOKEN';
export const NOTIFICATION_TOKEN = 'NOTIFICATION_TOKEN';
/** The conversation to open after a tap on its notification. */
export const CONVERSATION_TO_OPEN = 'conversation_Id';

export const MessagingDBState = { Init: 0, Ready: 1, Success: 2, Fail: 3 } as const;
export type MessagingDBState = ValueOf<typeof MessagingDBState>;

export const ConversationType = { GROUP: 'groupchat', DIRECT: 'chat' } as const;
export type ConversationType = ValueOf<typeof ConversationType>;

/** Where a time label stands. */
export const ChatType = { RECENT_CHAT: 'recent-chat', CHAT: 'chat', TEXT: ' text' } as const;
export type ChatType = ValueOf<typeof ChatType>;

/** The last two come only from the service, and are never the state of the chat user. */
export const SDKLoginState = {
  LOGOUT: 'logged_out',
  LOGGING_IN: 'logging_in',
  FAILED: 'log_in_failed',
  SUCCESS: 'log_in_success',
  CONNECTING: 'log_in_connecting',
  DISCONNECT: 'log_in_disconnect',
  LOGGED_OUT: 'LOGGED OUT',
  AUTHENTICATION_FAILED: 'AUTHENTICATIONFAILED',
} as const;
export type SDKLoginState = ValueOf<typeof SDKLoginState>;

export const Connection = {
  CONNECTED: 'CONNECTED',
  DISCONNECTED: 'DISCONNECTED',
  TIMEOUT: 'CONNECTIONTIMEOUT',
  FAILED: 'CONNECTIONFAILED',
  ERROR: 'ERROROCCURED',
  AUTHFAILED: 'AUTHENTICATIONFAILED',
} as const;
export type Connection = ValueOf<typeof Connection>;

/** Status codes of the chat service. `ACTIVE`: already registered or connected. */
export const StatusCode = { SUCCESS: 200, ACTIVE: 409, ERROR: 500, INVALID: 400 } as const;

export const SDKQueueType = {
  SEND: 'send_messaging',
  TYPING: 'set_typing',
  UNREAD: 'set_ConversationAsUnread',
} as const;
export type SDKQueueType = ValueOf<typeof SDKQueueType>;

export const UserRole = { Driver: 'driver', Dispatcher: 'dispatcher' } as const;
export type UserRole = ValueOf<typeof UserRole>;

export const ChatMessageDirection = { Send: 'send', Received: 'received' } as const;
export type ChatMessageDirection = ValueOf<typeof ChatMessageDirection>;

/** A conversation is pending while pages of its history come full, and completed after a shorter one. */
export const messagingController = {
  sdkChatFetchLimit: 20,
  pending: 'pending',
  completed: 'completed',
} as const;

export const messageStatusCode = { SENT: 0, DELIVERED: 1, READ: 2, SENDING: 3, FAILED: 4 } as const;

/** The kinds of the service's events. */
export const MessageType = {
  COMPOSING: 'composing',
  GONE: 'gone',
  RECEIVED: 'receiveMessage',
  SEEN: 'seen',
  LOGOUT: 'logout',
  DELIVERED: 'delivered',
  ACKNOWLEDGE: 'acknowledge',
  RECALL: 'recallMessage',
  UNSEND: 'recall',
  CARBON_SENT_MESSAGE: 'carbonSentMessage',
} as const;

export const MessageBodyType = {
  FILE: 'file',
  IMAGE: 'image',
  VIDEO: 'video',
  AUDIO: 'audio',
  TEXT: 'text',
} as const;

/** The kinds of messages about the group itself, which have no `MessageBodyType`. */
export const MessageGroupStatus = {
  CREATED: 'groupCreated',
  ADDED: 'userAdded',
  REMOVED: 'userRemoved',
  LEFT: 'userLeft',
  ADMIN: 'madeAdmin',
  UPDATE_PROFILE: 'profileUpdated',
  UPDATE_GROUP_PROFILE: 'groupProfileUpdated',
} as const;

/** `drpDelete`: removed under the organisation's retention policy. */
export const chatDeleteTypes = { defaultDeleteStatus: 0, chatRecall: 1, drpDelete: 3 } as const;

export const snackBarTypes = {
  offline: 'offline',
  reset: 'reset',
  noMapApplication: 'noMapApplication',
  fileGone: 'fileGone',
  notLoaded: 'notLoaded',
} as const;

export const syncTypes = {
  registered: 'sdk_registration_completed',
  umContacts: 'userManagement_data_sync_completed',
  recentConversations: 'recentConversations_sync_completed',
  favourite: 'favourite_data_sync',
  sdkApiFailed: 'mf_sdk_registration_failed',
} as const;

/** The entries of a conversation's menu. */
export const ChatOptionType = {
  FAVORITE: 'Favorites',
  UNREAD: 'Unread',
  SEARCH: 'Search',
  PARTICIPANTS: 'Participants',
} as const;
export type ChatOptionType = ValueOf<typeof ChatOptionType>;

/** The source of an attachment. `pdf_file` is the name of a document that has none. */
export const Media = {
  CAMERA: 'camera',
  PICTURE: 'gallery',
  LOCATION: 'location',
  PDF: 'document',
  SCAN: 'scanner',
  pdf_file: 'pdf',
} as const;
export type Media = ValueOf<typeof Media>;

export const mimeType = { images: 'image/jpeg', pdf: 'application/pdf' } as const;

/** The removal of a person from the organisation. */
export const gdpr = {
  deleted_user: 'Deleted User',
  deleted_message: 'Deleted message',
  deleteOnlyContactInformation: '1',
  deleteContactAndChat: '2',
  organizationDelete: '3',
  userUnKnown: 'User unknown',
} as const;

/** A conversation of up to this many messages counts as short. */
export const minimumViewableItems = 8;

export const MessagingEnabler = { isNewTextBubbleColorUpdateEnabled: true, isReplyFeatureEnabled: true };

/** The size of the tile for a picture or document in a bubble. */
export const fileStyle = { height: 144, width: 106 } as const;
