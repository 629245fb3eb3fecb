import { messageStatusType, textBubbleStatusTypes } from './messageConstants';

export type MessageKind = typeof messageStatusType.inbox | typeof messageStatusType.outbox;

export interface MessageAttachment {
  /** The kind of document; only for a scanned page. */
  name?: string;
  /** The address of the file. */
  data: string;
  /** "image" or "document". */
  type: string;
}

/** The attachments by their number. The four other lists are always empty. */
export type AttachmentMap = Record<string, MessageAttachment | never[]>;

export interface MessageBody {
  /** The addressee's name. */
  title?: string | null;
  txt?: string;
  priority?: MessagePriority;
  atch?: AttachmentMap | null;
}

/** True or 1 for an urgent message. 1 is also heard when the driver has switched sounds off. */
export type MessagePriority = boolean | number;

/** A message as the page shows it. */
export interface Message {
  /** The id of its row on this device. */
  id: number;
  vehicleId: number | string;
  /** The id of the dispatcher who has written the message or gets it; "0" for all dispatchers. */
  remoteUserId: string | null;
  /** The backend's id; null until the backend has accepted the message. */
  messageId: number | null;
  vehicleMessageId: number | null;
  message: MessageBody;
  messageStatus: (typeof textBubbleStatusTypes)['sending' | 'failed' | 'delivered' | 'read'];
  messageType: MessageKind;
  /** YYYY-MM-DD HH:MM:SS in UTC. */
  createDatetime: string;
  /** "true" or "false". */
  isFavorite: string;
  favoriteMessageId?: number | null;
  /**
   * In a reply, the id of the message that it answers. In a received message, tells that the driver has answered it.
   */
  relatedMessageId: number | true | null;
}

/** The highest id is that of the newest message: ids rise with the time at which the backend gets a message. */
export const newestIdOf = (messages: readonly { messageId?: number | null }[]) =>
  messages.reduce((newest, { messageId }) => Math.max(newest, messageId ?? 0), 0);

export const isInbox = ({ messageType }: Message) => messageType === messageStatusType.inbox;

export const isUnread = (message: Message) =>
  isInbox(message) && message.messageStatus !== textBubbleStatusTypes.read;

export const isFavorite = (message: Message) => message.isFavorite?.toLowerCase() === 'true';

/**
 * The messages that were received after the last one that the driver has read. `bannerCount` is the position of the
 * oldest of them in the list, from 1 and with the driver's own messages counted. It is 0 if there are none.
 */
export function unreadRun(newestFirst: readonly Message[]): { unread: Message[]; bannerCount: number } {
  const unread: Message[] = [];
  let bannerCount = 0;
  for (const [position, message] of newestFirst.entries()) {
    if (!isInbox(message)) continue;
    if (!isUnread(message)) break;
    unread.push(message);
    bannerCount = position + 1;
  }
  return { unread, bannerCount };
}
