import type { DbHelper } from '@/core/database/DbHelper';
import {
  type ChatOptionType,
  Connection,
  ConversationType,
  type Media,
  MessageBodyType,
  MessagingDBState,
  messageStatusCode,
  SDKLoginState,
} from './chatCodes';
import type {
  Attachment,
  ChatRow,
  Contact,
  ConversationAddress,
  ConversationItem,
  ConversationRow,
  Participant,
  PictureRecord,
  QueueItem,
  ReplyDraft,
  SendRequest,
  TypedText,
} from './chatTypes';

export interface RoutePosition {
  latitude: number;
  longitude: number;
}

export interface SyncDetail {
  status: 'pending' | 'completed';
  conversationId: string;
  /** Where the last fetched page ends. */
  rowId?: string;
  /** Milliseconds. The last fetched page begins at `oldest`. Once `completed`, the history is whole up to `newest`. */
  oldest?: number;
  newest?: number;
  /** Milliseconds. No message before this time is missing. */
  since?: number;
}

export interface SearchHit {
  index: number;
  msg_id: string;
  message: string;
}

/** A sender of new messages that the snack bar has yet to announce. */
export interface IncomingMessages {
  conversation_id: string;
  count: number;
  nickName?: string;
}

/** The open conversation. */
export const ActiveGroup = {
  group: { id: '', jid: '', type: ConversationType.DIRECT } as ConversationAddress,
  /** Newest first. */
  chats: [] as ChatRow[],
  menu: '' as ChatOptionType | '',
  favorites: [] as ChatRow[],
  participants: [] as Participant[],
  isLoaded: false,
};

/** Messages that have arrived in the open conversation while the driver was scrolled away from its end. */
export const activeConversation = {
  unreadMsgId: null as string[] | null,
  showOverlayButton: false,
  totalUnreadCount: 0,
};

/** The header above the unread messages. */
export const newMessageOverlay = {
  messageId: null as string | null,
  showUnreadMessageHeader: false,
  lastUnreadMessageIndex: 0 as number | null,
};

/** How far the chat has caught up with its service. */
export const sdkSyncState = {
  recentChat: false,
  favourite: false,
  registered: false,
  umContacts: false,
  /** Conversations of which the service has sent messages since the sign-in. */
  recentSyncChats: [] as string[],
  /** Whether list and favourites were fetched over the present connection. */
  isListCurrent: false,
  areFavouritesCurrent: false,
  conversationsSyncDetails: [] as SyncDetail[],
  conversationSynced: false,
};

export const snackbarState = { type: '', show: false };

/** The dialog about a removed person whose conversation is open. */
export const gdprDelete = { showDialog: false, removedUserId: '', deleteType: '' };

export const mediaPreviewFiles = { conversationId: '', images: [] as PictureRecord[], text: '' };

/** The organisation's directory. `lastSync` is in seconds. */
export const ActiveContacts = { lastSync: 0, users: [] as Contact[], loading: false, isSuccess: false };

/** The driver at the chat service. */
export const ActiveUser = {
  id: '',
  token: '',
  username: '',
  password: '',
  resourceId: '',
  loggedInState: SDKLoginState.LOGOUT as SDKLoginState,
  connection: Connection.DISCONNECTED as Connection | undefined,
};
export type ChatUser = typeof ActiveUser;

export const ActiveSearch = {
  searchText: '',
  searchChatsResult: [] as SearchHit[],
  searchHighlightIndex: 0,
  searchHighlightMessageId: '',
  searchPosition: 0,
};

/** A template to copy, never to be changed itself. */
export const defaultSendState: SendRequest = {
  id: '',
  jid: '',
  text: '',
  reply: '',
  msgId: '',
  media: {},
  status: messageStatusCode.SENDING,
  type: ConversationType.DIRECT,
  images: [],
  file: {},
  options: {},
  msgType: MessageBodyType.TEXT,
  queue: false,
  queueId: null,
  referenceId: '',
};

export const replyDefaultState: ReplyDraft = {
  conversationId: '',
  delete: false,
  messageFrom: '',
  messageId: '',
  name: '',
  text: '',
};

export const initialState = {
  /** The open cache. */
  db: undefined as DbHelper | undefined,
  loadState: MessagingDBState.Init as MessagingDBState,
  showMoreOptions: false,
  showUnreadToast: false,
  /** The conversation list, newest first. */
  groups: [] as ConversationRow[],
  activeGroup: ActiveGroup,
  mediaFolder: '',
  /** Who is typing, by user id. */
  typing: {} as Record<string, boolean>,
  /** The message to scroll to when the chat page opens. */
  gotoMsgId: '' as string | null,
  attachments: [] as Attachment[],
  attachmentType: undefined as Media | undefined,
  showLoader: false,
  conversation: {} as ConversationItem,
  contacts: ActiveContacts,
  user: ActiveUser,
  /** The conversation to open as soon as it is in the list. */
  conversationId: null as string | null,
  /** Requests that wait for the next connection. */
  queue: [] as QueueItem[],
  /** Which of the chat's pages is in front. */
  conversationPageID: undefined as number | undefined,
  /** Whether the search has found nothing. */
  showSnackBar: false,
  /** The route to a position in a message. */
  locations: [] as RoutePosition[],
  navigationCoordinates: null as RoutePosition | null,
  searchRouteError: false,
  search: ActiveSearch,
  /** Failed registrations since the sign-in. */
  syncRetry: 0,
  unreadConversations: 0,
  inComingMessages: [] as IncomingMessages[],
  activeConversation,
  /** 0 at the newest message, 20 at exactly that distance from it, -1 farther away. */
  chatScrollOffsetPosition: 0,
  newMessageOverlay,
  /** Messages that already count as read. */
  readMsgList: [] as string[],
  sdkSyncState,
  snackbarState,
  /** The driver's own chat account was removed. */
  isUserAccountDeleted: false,
  gdprDelete,
  /** The registration has failed, and is not tried again by itself. */
  isMessagingAPIFailed: false,
  mediaPreviewFiles,
  /** The driver was signed out because the chat account is gone. */
  showSignOutMessage: false,
  replyDraftMessages: [] as ReplyDraft[],
  /** What the driver has typed and not sent, by conversation. */
  typedTexts: {} as Readonly<Partial<Record<string, TypedText>>>,
};

export type ConversationsState = typeof initialState;
