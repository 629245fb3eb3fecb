import type { ConversationType } from '../state/chatCodes';
import type { DocumentOptions, DocumentUpload, Participant, PictureUpload } from '../state/chatTypes';
import type { ChatCredentials } from '../state/messagingV2Actions';
import type {
  ChatEvent,
  ChatMessage,
  FavouriteEvent,
  FavouriteMessage,
  RecentChat,
  RemovedUserEvent,
} from '../state/serviceTypes';

/** `statusCode` is one of `StatusCode`. */
export interface ChatResult<Data = never> {
  statusCode: number;
  data?: Data;
}

export interface UploadResult extends ChatResult {
  messageId?: string;
  fileToken?: string;
}

type Listener<Record = unknown> = (record: Record) => Promise<void>;

export interface ChatListeners {
  connectionListener: Listener<{ status?: string }>;
  messageListener: Listener<ChatEvent | undefined>;
  presenceListener: Listener;
  friendsListListener: Listener;
  userProfileListener: Listener;
  replyMessageListener: Listener;
  favouriteMessageListener: Listener<FavouriteEvent>;
  groupProfileListener: Listener;
  groupMsgInfoListener: Listener;
  mediaUploadListener: Listener;
  blockUserListener: Listener;
  gdprListener: Listener<RemovedUserEvent>;
}

export interface ChatConfiguration {
  xmppSocketHost?: string;
  xmppSocketPort: number;
  ssl: boolean;
  encryptKey?: string;
  apiBaseUrl?: string;
  callbackListeners: ChatListeners;
  isSandbox: boolean;
}

export interface Registration {
  deviceOsVersion: string;
  deviceToken: string;
  deviceType: string;
  mobileNumber: string;
  mode: number;
  voipDeviceToken: string;
  nickName: string;
  resourceId: string;
}

export interface ChatProfile {
  firstName?: string;
  lastName?: string;
  nickName: string;
  email?: string;
  image?: string;
  orgId?: string;
}

export interface HistoryRequest {
  toJid: string;
  /** Seconds since 1970. Older messages are not wanted. */
  timestamp: number;
  position: 'up';
  lastRowId?: string;
  limit: number;
}

export interface DecryptionRequest {
  chatType?: string;
  fromUserJid?: string;
  messageId?: string;
  toUserJid?: string;
  userToken?: string;
}

export interface DecryptedMessage {
  nickName: string;
  message: string;
  toUserJid?: string;
  msgId?: string;
  message_type: string;
}

/**
 * All that the app knows of its chat service. Beyond these signatures the app relies on this:
 * - Messages reach the service in the order in which they were handed over. A message whose id the service knows is
 *   kept once, and acknowledged again.
 * - No event comes before the caller of `register` has got its answer.
 * - What has happened while there was no connection is reported over the next one, unless another device of the same
 *   user has taken the events.
 */
export interface ChatClient {
  initialize(configuration: ChatConfiguration): Promise<ChatResult>;
  /** Also connects. */
  register(userId: string, force: boolean, registration: Registration): Promise<ChatResult & ChatCredentials>;
  login(username: string, password: string, force: boolean, resourceId: string): Promise<ChatResult>;
  /** Closes the connection. With a token, even an empty one, signs its user out, and reports no "LOGGED OUT". */
  logout(token?: string): Promise<ChatResult>;
  setUserProfile(profile: ChatProfile): Promise<ChatResult>;
  getRecentChats(since: number): Promise<ChatResult<RecentChat[]>>;
  getDataRetentionPolicyData(): Promise<ChatResult<{ daysCount?: number | string }>>;
  /** Newest first, and older than `lastRowId`. */
  getChatMessages(request: HistoryRequest): Promise<ChatResult<ChatMessage[]>>;
  getMessageById(msgId: string, chatType: ConversationType): Promise<ChatResult<ChatMessage>>;
  getGroupParticipants(jid: string): Promise<ChatResult<{ participants?: Participant[] }>>;
  decryptMessage(request: DecryptionRequest): Promise<ChatResult<DecryptedMessage>>;
  sendSeenStatus(jid: string, msgId: string): Promise<ChatResult>;
  sendTypingStatus(jid: string): Promise<ChatResult>;
  sendTypingGoneStatus(jid: string): Promise<ChatResult>;
  deleteMessagesForEveryone(jid: string, msgIds: readonly string[]): Promise<ChatResult>;
  setUnreadConversation(jid: string, unread: boolean | number): Promise<ChatResult>;
  getAllFavouriteMessages(): Promise<ChatResult<FavouriteMessage[]>>;
  updateFavouriteStatus(jid: string, msgIds: readonly string[], favourite: boolean): Promise<ChatResult[]>;
  sendTextMessage(jid: string, text: string, msgId: string, reply: string): Promise<ChatResult>;
  /** One result for each picture. */
  sendMultipleImages(jid: string, images: readonly PictureUpload[], reply: string): Promise<UploadResult[]>;
  sendDocumentMessage(jid: string, file: DocumentUpload, options: DocumentOptions): Promise<UploadResult>;
}
