import type { DbHelper } from '@/core/database/DbHelper';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import {
  type ChatOptionType,
  CONVERSATION_TO_OPEN,
  Connection,
  type Media,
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
  QueueItem,
  ReplyDraft,
  TypedText,
} from './chatTypes';
import type {
  ChatUser,
  IncomingMessages,
  mediaPreviewFiles,
  RoutePosition,
  SearchHit,
  SyncDetail,
} from './conversationsState';
import { messagingV2ActionTypes as types } from './messagingV2ActionTypes';
import type {
  DownloadEvent,
  FavouriteEvent,
  RecallEvent,
  RecentChat,
  RemovedUserEvent,
  StatusEvent,
  TypingEvent,
  UploadEvent,
} from './serviceTypes';

export type ChatCredentials = Partial<Pick<ChatUser, 'token' | 'username' | 'password' | 'resourceId'>>;

export interface UnreadInfo {
  /** 1 when a message has arrived out of sight, -1 when one was read or recalled. */
  count?: number;
  messageId?: string | null;
  showOverlayMessage?: boolean;
  recallMessage?: boolean;
  conversationReferenceId?: string;
}

const action = <Type extends string, Payload>(type: Type, payload: Payload) => ({ type, payload });

export const messagingV2Actions = {
  // The chat user and its service
  setMessagingDB: (db: DbHelper | undefined) => action(types.initMessagingV2Db, db),
  setConnection: (connection: Connection | undefined) => action(types.setConnection, connection),
  setActiveUser: (id: string, { token, username, password, resourceId }: ChatCredentials = {}) =>
    action(types.setSDKUser, {
      id,
      token,
      username,
      password,
      resourceId,
      loggedInState: SDKLoginState.SUCCESS,
      connection: Connection.CONNECTED,
    } as Partial<ChatUser>),
  renewToken: (token: string) => action(types.setSDKUser, { token } as Partial<ChatUser>),
  setLoginStatus: (state: SDKLoginState) => action(types.setLoginState, state),
  setMediaFolder: (path: string) => action(types.setMediaFolder, path),
  syncRetry: (increment: number) => action(types.syncRetry, increment),
  /** Without a `syncType`, `value` is the id of a conversation of which the service has sent messages. */
  sdkDataSyncState: (value: boolean | string, syncType = '') =>
    action(types.sdkDataSyncState, { value, syncType }),
  conversationSyncUpdate: (detail: SyncDetail) => action(types.conversationSyncUpdate, detail),
  conversationSync: (isDone: boolean) => action(types.conversationSync, isDone),
  updateQueue: (queue: QueueItem[], adding: boolean) =>
    action(adding ? types.addToQueue : types.removeFromQueue, queue),
  setAccountState: (isRemoved: boolean) => action(types.setAccountState, isRemoved),
  setAccountGdprStatus: (show: boolean, request: RemovedUserEvent) =>
    action(types.setGdprDeleteState, { show, request }),

  // The conversation list and the directory
  setConversations: (rows: ConversationRow[]) => action(types.setConversations, rows),
  setContacts: (lastSync: number, users: Contact[], loading: boolean) =>
    action(types.setContacts, { lastSync, users, loading, isSuccess: true }),
  updateRecentChat: (recent: RecentChat) => action(types.updateRecentChat, recent),
  updateRecentChatStatus: (event: StatusEvent) => action(types.updateRecentChatStatus, event),
  deleteRecentChat: (event: RecallEvent) => action(types.deletedRecentChatMessage, event),
  updateRecenGrouptChat: (members: { participants: Participant[]; fromUserId: string }) =>
    action(types.updateRecentGroupChat, members),
  setUnreadConversation: (id: string, status: boolean | number) =>
    action(types.setUnreadConversation, { id, status }),
  updateUnreadConversationStatus: (id: string) => action(types.updateUnreadConversation, id),
  resetUnreadCount: (id: string) => action(types.resetUnreadCount, id),
  hideUnreadToast: () => ({ type: types.showUnreadToast }),
  inComingMessages: (senders: IncomingMessages[]) => action(types.incomingMessages, senders),
  updateTypingStatus: (event: TypingEvent) => action(types.updateTypingStatus, event),

  // Opening and closing a conversation
  setConversationId(id?: string | null) {
    // The driver has opened the same conversation once more.
    if (id === undefined || id === null)
      keyValueStore.removeItem(CONVERSATION_TO_OPEN).catch(() => undefined);
    return action(types.conversationId, id ?? null);
  },
  setConversationItem: (item: ConversationItem, showDialog = false) => ({
    ...action(types.setConversation, item),
    showDialog,
  }),
  openSelectedConversation: (row: ConversationItem) => action(types.openSelectedConversation, row),
  setChats: (
    group: ConversationAddress,
    chats: ChatRow[],
    participants: Participant[] = [],
    menu: ChatOptionType | '' = '',
    favorites: ChatRow[] = [],
  ) => action(types.setChats, { group, chats, menu, favorites, participants, isLoaded: true }),
  resetChats: () => ({ type: types.resetChats }),
  updatePageDetails: (pageId: number) => action(types.setCurrentPageDetails, pageId),
  showLoader: (show: boolean) => action(types.showLoader, show),

  // The messages of the open conversation
  setActiveGroupChats: (chats: ChatRow[]) => action(types.activeGroupChats, chats),
  addChatMessage: (row: ChatRow) => action(types.addChatMessage, row),
  updateSentMessageStatus: (event: StatusEvent, acknowledged = false) => ({
    ...action(types.updateSentMsgStatus, event),
    state: acknowledged,
  }),
  deleteChat: (event: RecallEvent) => action(types.deletedChatMessage, event),
  favoriteChat: (event: FavouriteEvent) => action(types.favoriteChatMessage, event),
  setFavorites: (rows: ChatRow[]) => action(types.setFavorites, rows),
  setParticipants: (participants: Participant[]) => action(types.getParticipants, participants),
  updateMediaSuccess: (event: UploadEvent) => action(types.updateMediaStatus, event),
  /** `state`: whether the picture is in the preview, too. */
  updateDownloadSuccess: (event: DownloadEvent, state: boolean) => ({
    ...action(types.updateDownloadStatus, event),
    state,
  }),
  /** With an `id`, the header of the unread messages moves to this message. */
  newUnreadMessages: (info: UnreadInfo, reset = false, id: string | null = null) => ({
    ...action(types.unreadMessageInfo, info),
    reset,
    id,
  }),
  updateConversationMsgCount: (change: { count: number; addCountValue: number }) =>
    action(types.activeGroupUnreadMsgCount, change),
  updateNewMessageOverlayMsg: (place: { msgId: string | null; index?: number | null }) =>
    action(types.newMessageOverlay, place),
  updateScrollOffset: (position: number) => action(types.chatScrollOffsetValue, position),
  setGotoMsgId: (id: string | null) => action(types.setGotoMsgId, id),

  // What the driver does in the open conversation
  toggleMoreOptions: (show: boolean, menu: ChatOptionType | '' = '') =>
    action(types.showMoreOptions, { show, menu }),
  setAttachments: (files: Attachment[], fileType: Media | undefined) =>
    action(types.setAttachments, { files, fileType }),
  setMediaPreview: (preview: typeof mediaPreviewFiles) => action(types.setMediaPreviewItems, preview),
  updateReplyDraft: (reply: ReplyDraft) => action(types.updateReplyDraftMessages, reply),
  setTypedText: (conversationId: string, typed: TypedText) =>
    action(types.setTypedText, { conversationId, typed }),
  searchConversationResults: (hits: SearchHit[], searchKeyword: string) => ({
    ...action(types.searchConversationResults, hits),
    searchKeyword,
  }),
  setSearchChatIndex: (toNext: boolean) => action(types.searchConversationIndex, toNext),
  resetSearchResult: () => ({ type: types.resetSearchConversation }),
  showSnackBar: (show: boolean) => action(types.showConversationSnackBar, show),
  setChatBlockSnackbarState: (type: string, show: boolean) => action(types.setSnackbarState, { type, show }),

  // The way to a position in a message
  showTolmarNavigation: (position: RoutePosition | null) => action(types.showTolmarNavigation, position),
  setTolmarCoordinates: (points: RoutePosition[]) => action(types.setTolmarCoordinates, points),
  /** Whether no way was found. */
  setTolmarError: (flag: boolean) => action(types.setTolmarError, flag),
};

export type ChatAction = ReturnType<(typeof messagingV2Actions)[keyof typeof messagingV2Actions]>;
