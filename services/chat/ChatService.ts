/*
 * Stores the messages between two people and turns each change into events for their devices. A
 * sent message is first stored as SENT, becomes DELIVERED when a device of the receiver has
 * handled it, and READ when the receiver has seen it, and its author is told of each step. People
 * come from the organisation, and events go out through the devices. The lists that the app asks
 * for are computed from the stored messages at each call, so there is no second copy to keep up to
 * date.
 */
import { randomUUID } from 'node:crypto';
import type { HistoryRequest } from '@/chat/client/ChatClient';
import { getTime } from '@/chat/formats/timeUnits';
import { chatDeleteTypes, gdpr, MessageType, messageStatusCode } from '@/chat/state/chatCodes';
import type { MessageBody } from '@/chat/state/chatTypes';
import type { ChatMessage, FavouriteMessage, RecentChat } from '@/chat/state/serviceTypes';
import { ChatDevices, type Device } from './ChatDevices';
import { Organisation } from './Organisation';

const { SENT, DELIVERED, READ } = messageStatusCode;

export interface StoredMessage {
  /**
   * Rises by one with each stored message and does not restart after a reset. Reading receipts and
   * the paging of the history compare rows, not times.
   */
  row: number;
  id: string;
  from: string;
  to: string;
  /** Milliseconds. */
  time: number;
  body: MessageBody;
  /**
   * One of the codes in messageStatusCode. The view takes the larger of two codes, so their
   * numeric order matters.
   */
  status: number;
  favouriteOf: Set<string>;
  isRecalled?: boolean;
}

interface StoredFile {
  owner: string;
  /**
   * The message for which the file was uploaded. It may not exist yet, because the file is stored
   * first and the message refers to it afterwards.
   */
  msgId: string;
  type: string;
  bytes: Uint8Array;
}

const jidOf = (userId: string) => `${userId}@localhost`;
/**
 * "usr-1001@localhost" gives "usr-1001", and an id without "@" comes back unchanged.
 */
export const userIdOf = (jid: string): string => jid.split('@')[0] ?? '';
export const textBody = (message: string): MessageBody => ({ message_type: 'text', message });

/** Conversations between two people, with receipts, favourites and files. There are no groups. */
export class ChatService {
  readonly organisation = new Organisation();
  readonly devices = new ChatDevices();
  /** In the order in which they have arrived. */
  readonly messages = new Map<string, StoredMessage>();
  /**
   * By token. A file stays here after its message is recalled or deleted, but a download also
   * looks for the message and then fails.
   */
  readonly files = new Map<string, StoredFile>();
  /**
   * Messages are kept for this number of days before `lastApplied`, which is the date of the last deletion and empty
   * before the first.
   */
  retention = { daysCount: 365, lastApplied: '' };
  /**
   * Called for each new message that is sent, but not for a repeated one or one that is merely
   * remembered. A reset leaves it in place.
   */
  onMessage?: (message: StoredMessage) => void;
  /**
   * Entries have the form "user other", so each of the two people has a mark of their own for the
   * conversation.
   */
  private readonly unreadMarks = new Set<string>();
  private lastTime = 0;
  private lastRow = 0;

  reset(): void {
    for (const part of [this.organisation, this.devices]) part.reset();
    for (const part of [this.messages, this.files, this.unreadMarks]) part.clear();
    this.retention = { daysCount: 365, lastApplied: '' };
  }

  /** Adds a message to the history without sending it. */
  remember(
    from: string,
    to: string,
    body: MessageBody,
    time: number,
    status: number = READ,
    id: string = randomUUID(),
  ) {
    const nickName = this.organisation.find(from)?.name;
    // The defaults stand before the body, so the body can replace them. The name and the time
    // stand after it, so they replace whatever the sender supplied. An id that is already stored
    // would be overwritten, which is why send looks for it first.
    const message: StoredMessage = {
      row: ++this.lastRow,
      id,
      from,
      to,
      time,
      status,
      body: { message: '', replyTo: '', ...body, nickName, utcTimestamp: time },
      favouriteOf: new Set(),
    };
    this.messages.set(id, message);
    return message;
  }

  /** A repeated message is stored once, but its sender gets the current status again. */
  send(
    from: string,
    to: string,
    body: MessageBody | string,
    id: string = randomUUID(),
    by?: Device,
  ): StoredMessage {
    const known = this.messages.get(id);
    // Makes the times of sent messages strictly rising, even within a millisecond or when the
    // clock goes back. If the last time was 5000 and the clock still shows 5000, the next is 5001.
    this.lastTime = Math.max(Date.now(), this.lastTime + 1);
    const message =
      known ??
      this.remember(from, to, typeof body === 'string' ? textBody(body) : body, this.lastTime, SENT, id);
    // The acknowledgement precedes receipts about delivery, and a repeated message gets it too,
    // since the first one may have been lost. Without a device, as for messages from the test
    // requests, nothing is acknowledged.
    if (by) this.tellAuthor(message, MessageType.ACKNOWLEDGE);
    if (known) {
      // A message that is still SENT needs no more than the acknowledgement, because its author
      // will hear of the delivery when that happens.
      if (known.status !== SENT)
        this.tellAuthor(known, known.status === READ ? MessageType.SEEN : MessageType.DELIVERED);
      return known;
    }
    // The author's other devices get a copy, so that they show the message as well. The sending
    // device is left out, and the copy is not kept for devices that connect later.
    const carbon = { ...this.view(message, from), msgType: MessageType.CARBON_SENT_MESSAGE };
    this.devices.tellConnected(from, { listener: 'messageListener', record: carbon }, by);
    if (this.organisation.isInOffice(to)) {
      this.deliver(message);
    } else {
      const received = { ...this.view(message, to), msgType: MessageType.RECEIVED };
      // The message counts as delivered when a device reports this event as handled, not when the
      // event is sent. Until then the event is repeated at each connection.
      this.devices.tell(to, received, 'messageListener', () => this.deliver(message));
    }
    // Comes last, so that an answer sent from this callback gets a later row and follows the
    // events of the message that it answers.
    this.onMessage?.(message);
    return message;
  }

  /** Marks the message as read, and all messages before it. */
  see(reader: string, id: string): void {
    const seen = this.messages.get(id);
    // Ends here for an unknown id too. Authors cannot mark their own messages as read, unless they
    // wrote to themselves.
    if (seen?.to !== reader) return;
    for (const message of this.between(reader, seen.from)) {
      // With unread messages to the reader in rows 3, 5 and 7, seeing row 5 marks 3 and 5 and
      // leaves 7. If row 5 was read before, the reader still gets a receipt for it, but its author
      // is not told a second time.
      const isNews = message.to === reader && message.row <= seen.row && message.status !== READ;
      if (!isNews && message !== seen) continue;
      message.status = READ;
      if (isNews) this.tellAuthor(message, MessageType.SEEN);
      const receipt = { msgType: MessageType.ACKNOWLEDGE, type: MessageType.SEEN };
      this.tell(reader, { ...receipt, msgId: message.id, fromUserId: message.from });
    }
  }

  /**
   * Goes to connected devices and is not stored, since the news that somebody is typing would be
   * out of date later.
   */
  type(from: string, to: string, isTyping: boolean): void {
    const record = { msgType: isTyping ? MessageType.COMPOSING : MessageType.GONE, fromUserId: from };
    this.devices.tellConnected(to, { listener: 'messageListener', record });
  }

  /** Users can only recall their own messages. */
  recall(from: string, to: string, ids: readonly string[]): boolean {
    // Ids of the other person's messages, unknown ids and messages that are already recalled drop
    // out silently. If none is left, nobody is told and the result is false.
    const own = this.between(from, to).filter((message) => message.from === from && ids.includes(message.id));
    if (own.length === 0) return false;
    // The message stays stored. The view empties its text and media, and find and between leave it
    // out.
    for (const message of own) message.isRecalled = true;
    const msgId = own.map(({ id }) => id).join(',');
    this.tell(from, { msgType: MessageType.ACKNOWLEDGE, type: MessageType.UNSEND, msgId, fromUserId: to });
    this.tell(to, { msgType: MessageType.RECALL, msgId, fromUserId: from });
    return true;
  }

  favour(user: string, id: string, isFavourite: boolean): boolean {
    const message = this.find(user, id);
    if (!message) return false;
    message.favouriteOf[isFavourite ? 'add' : 'delete'](user);
    const record = { fromUserId: otherOf(message, user), msgId: id, favouriteStatus: Number(isFavourite) };
    // Goes to the user's own devices, including the one that asked for the change. The other
    // person is not told.
    this.devices.tell(user, record, 'favouriteMessageListener');
    return true;
  }

  markUnread(user: string, other: string, isUnread: boolean): void {
    this.unreadMarks[isUnread ? 'add' : 'delete'](`${user} ${other}`);
  }

  /** Removes a person from the organisation and tells all others. */
  removeUser(removedUserId: string, deletedType: string = gdpr.deleteContactAndChat): void {
    const { organisation } = this;
    for (const { id } of organisation.people)
      this.devices.tell(id, { removedUserId, deletedType }, 'gdprListener');
    organisation.people = organisation.people.filter(({ id }) => id !== removedUserId);
    // In this case the messages stay, although their author or receiver can no longer be found in
    // the organisation. Otherwise they disappear for the other person too.
    if (deletedType === gdpr.deleteOnlyContactInformation) return;
    for (const message of this.messagesOf(removedUserId)) this.messages.delete(message.id);
  }

  /** Returns the token of the file, which the app also shows as the name of a document. */
  keepFile(name: string, file: StoredFile): string {
    // A repeated upload for the same message and owner gets the earlier token, and its new content
    // is dropped.
    for (const [token, known] of this.files) {
      if (known.msgId === file.msgId && known.owner === file.owner) return token;
    }
    // "report.final.pdf" gives ".pdf", and a name without a dot gives an empty extension.
    const extension = /\.\w{1,5}$/.exec(name)?.[0] ?? '';
    const stem = file.type.startsWith('image/')
      ? randomUUID()
      : name.slice(0, name.length - extension.length);
    let token = stem + extension;
    // The token must be unique, because it is the key of the file. A second "cmr.pdf" becomes "cmr
    // (2).pdf" and a third "cmr (3).pdf".
    for (let copy = 2; this.files.has(token); copy++) token = `${stem} (${copy})${extension}`;
    this.files.set(token, file);
    return token;
  }

  /** A message that the user has written or received. */
  find(user: string, id: unknown): StoredMessage | undefined {
    const message = this.messages.get(String(id));
    return message && !message.isRecalled && [message.from, message.to].includes(user) ? message : undefined;
  }

  /** Oldest first, without recalled messages. */
  between(user: string, other: string): StoredMessage[] {
    return this.messagesOf(user).filter((message) => otherOf(message, user) === other && !message.isRecalled);
  }

  history(user: string, { toJid, timestamp, lastRowId, limit }: HistoryRequest): ChatMessage[] {
    // The requested timestamp is in seconds and the stored time in milliseconds. The filter is
    // applied before the limit, and the result is newest first: with rows 1 to 10, a lastRowId of
    // 8 and a limit of 3, it is 7, 6, 5. Without a lastRowId, it starts at the newest message.
    return this.between(user, userIdOf(toJid))
      .filter(({ row, time }) => time >= timestamp * 1000 && (!lastRowId || row < Number(lastRowId)))
      .slice(-limit)
      .reverse()
      .map((message) => this.view(message, user));
  }

  recentChats(user: string): RecentChat[] {
    // A later entry replaces an earlier one with the same key, so the last message of each
    // conversation remains. Recalled messages count here, so a conversation can end with an
    // emptied one, but they do not count as unread.
    const lasts = new Map(this.messagesOf(user).map((message) => [otherOf(message, user), message]));
    return [...lasts].map(([other, last]) => ({
      ...this.view(last, user),
      fromUserId: other,
      muteStatus: 0,
      unreadCount: this.between(user, other).filter(({ to, status }) => to === user && status !== READ)
        .length,
      unreadconversation: Number(this.unreadMarks.has(`${user} ${other}`)),
      data_retention_last_updated: this.retention.lastApplied,
    }));
  }

  favourites(user: string): FavouriteMessage[] {
    return this.messagesOf(user)
      .filter(({ favouriteOf, isRecalled }) => favouriteOf.has(user) && !isRecalled)
      .map((message) => ({
        ...this.view(message, user),
        fromUserId: otherOf(message, user),
        favMsgId: message.id,
      }));
  }

  /** The message in the form for one of its two users. */
  view(message: StoredMessage, user: string): ChatMessage {
    // The receiver sees at least DELIVERED, because whoever can see a message has it, even while
    // its stored status is still SENT. Favourites are shown for this user alone, and the other
    // person's choice does not appear.
    const { id, from, to, time, body, status, isRecalled } = message;
    const isFavourite = message.favouriteOf.has(user);
    return {
      msgId: id,
      rowId: String(message.row),
      chatType: 'chat',
      conversationId: otherOf(message, user),
      fromUserId: from,
      fromUserJid: jidOf(from),
      toUserId: to,
      toUserJid: jidOf(to),
      publisherId: from,
      publisherJid: jidOf(from),
      msgType: body.message_type,
      msgBody: isRecalled ? { ...body, message: '', media: undefined } : body,
      msgStatus: to === user ? Math.max(status, DELIVERED) : status,
      timestamp: time * 1000,
      createdAt: getTime(time),
      deleteStatus: isRecalled ? chatDeleteTypes.chatRecall : chatDeleteTypes.defaultDeleteStatus,
      favouriteBy: isFavourite ? user : '0',
      favouriteStatus: Number(isFavourite),
    };
  }

  deliver(message: StoredMessage): void {
    // Can be called twice for one message, after a push and after the event. The check keeps a
    // READ message from falling back to DELIVERED and tells the author once.
    if (message.status !== SENT) return;
    message.status = DELIVERED;
    this.tellAuthor(message, MessageType.DELIVERED);
  }

  private messagesOf(user: string): StoredMessage[] {
    return [...this.messages.values()].filter(({ from, to }) => from === user || to === user);
  }

  /**
   * The receipt comes from the other person, so fromUserId is the receiver of the message and
   * publisherId its author. The time is in milliseconds here, whereas the view multiplies it by
   * 1000.
   */
  private tellAuthor({ id, from, to, time }: StoredMessage, msgType: string): void {
    this.tell(from, {
      msgType,
      type: msgType,
      msgId: id,
      fromUserId: to,
      publisherId: from,
      timestamp: time,
    });
  }

  /** Users in the office have no app, so their events would never be handled. */
  private tell(user: string, record: object): void {
    if (!this.organisation.isInOffice(user)) this.devices.tell(user, record);
  }
}

/**
 * A message to oneself gives the same user again.
 */
const otherOf = ({ from, to }: StoredMessage, user: string) => (from === user ? to : from);
