/** Messages and events in the form in which the chat service speaks of them. */
import type { ConversationType } from './chatCodes';
import type { MessageBody } from './chatTypes';

export interface ChatMessage {
  msgId: string;
  chatType: ConversationType;
  /** The author or, for a message in a group, the group. */
  fromUserId: string;
  fromUserJid?: string;
  toUserId?: string;
  toUserJid?: string;
  publisherId?: string;
  publisherJid?: string;
  conversationId?: string;
  msgBody: MessageBody;
  msgStatus: number;
  /** The kind of the event, and once the message is read that of its body. */
  msgType?: string;
  /** Microseconds. */
  timestamp: number;
  /** UTC, "YYYY-MM-DD HH:mm:ss". */
  createdAt?: string;
  deleteStatus?: number;
  favouriteBy?: string;
  favouriteStatus?: number;
  profileUpdatedStatus?: string;
  rowId?: string;
  userId?: string;
  view_file?: number;
}

/** The last message of a conversation. `fromUserId` is the conversation, no matter who wrote the message. */
export interface RecentChat extends ChatMessage {
  muteStatus?: number;
  unreadCount?: number;
  unreadconversation?: number;
  data_retention_last_updated?: string;
}

/** `fromUserId` is the conversation. */
export interface FavouriteMessage extends ChatMessage {
  favMsgId?: string;
  favDate?: string;
}

/** Names a message in events. `fromUserId` is the conversation. */
export interface MessageReference {
  fromUserId: string;
  msgId: string;
}

export interface StatusEvent extends MessageReference {
  msgStatus: number;
  /**
   * Present for the driver's own messages. Without it, the event tells that the driver has read somebody else's
   * message.
   */
  publisherId?: string;
  publisherJid?: string;
  fromUserJid?: string;
  toUserId?: string;
  toUserJid?: string;
  timestamp?: number;
  unreadCount?: number;
}

export interface RecallEvent extends MessageReference {
  msgType?: string;
}

export interface FavouriteEvent extends MessageReference {
  favouriteStatus: number;
}

export interface TypingEvent {
  fromUserId: string;
  msgType?: string;
}

export interface UploadEvent {
  messageId: string;
  fileToken: string;
}

export interface DownloadEvent {
  conversation_id: string;
  msg_id: string;
  local_path?: string;
  is_downloaded: number;
}

export interface RemovedUserEvent {
  removedUserId: string;
  deletedType?: string;
}

/** Anything that the service hands to the message listener. An event with a `name` belongs to the fleet platform. */
export interface ChatEvent extends Partial<ChatMessage> {
  type?: string;
  prevMessageId?: string;
  name?: string;
  detail?: { detailType?: string; [field: string]: unknown };
}
