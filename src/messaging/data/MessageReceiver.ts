import { BaseReceiver } from '@/core/bff/BaseReceiver';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { staysInQueue } from '@/core/bff/sendFailures';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageIds } from '@/core/pages/PageIds';
import { store } from '@/core/store/store';
import { MAX_JS_INDEX } from '@/core/utils/dateTimeUtils';
import { currentAppState } from '@/platform/lifecycle/appState';
import type { MessageKind, MessagePriority } from '../state/Message';
import {
  type MessagingDbUpdateType,
  messageStatusType,
  messagingDbUpdateTypes,
  updateStatusTypes,
} from '../state/messageConstants';
import { messagingActions } from '../state/messagingActions';
import {
  linkedVehicleId,
  markMessageAsReceived,
  messagingDbActionThunks,
} from '../state/messagingDbActionThunks';
import type { NotificationMessage } from '../state/messagingReducer';
import { createReceivePacket, getMessageTime, type NewMessage } from './messagePackets';
import { type MessagingContext, messagingMessageTypes, sendMessageStatus } from './messageServiceSender';

/** A text message from the real-time channel. It comes from outside, so any field may be missing. */
interface ChannelText {
  /** A number if the dispatcher has written nothing else, such as the code of a gate. */
  Text?: string | number;
  Priority?: MessagePriority;
  /** The dispatcher's id, for messages in both directions. */
  Addressee?: number | string;
  ServerMsgId?: number | string;
  /** Seconds since 2000. */
  Time?: number;
  Status?: string;
  vehicleMessageId?: unknown;
  isFavorite?: unknown;
}

interface ChannelSync {
  Inbox?: unknown;
  Outbox?: unknown;
  /** 1 if the lists have all messages. */
  CleanMessages?: number;
}

const { COMMUNICATION } = LogFeatures;
const { insertMessage, syncMessageData, updateMessageFields } = messagingDbActionThunks;

/**
 * The messages that the office has read in this run of the app. It may be quicker than the answer to the send, without
 * which the phone cannot tell which message it is.
 */
const readByOffice = new Set<number>();

const noteRead = (messageId: number, vehicleId?: number | string) =>
  void store.dispatch(
    updateMessageFields(
      messageId,
      messagingDbUpdateTypes.UPDATE_OUTBOX_READ_STATUS,
      messageStatusType.read,
      false,
      vehicleId,
    ),
  );

/** Tells the driver of a new message when he is on another page. */
function announce(entry: NotificationMessage): void {
  if (store.getState().mainNavigation.visiblePageId === PageIds.Messaging) return;
  store.dispatch(messagingActions.updateNotificationMessages(entry, false));
  if (currentAppState() === 'active')
    void notificationSound.playNotification('', false, Number(entry.priority ?? 0));
}

/**
 * Takes the backend's answers about text messages, and the messages of the real-time channel. Throws for a message
 * without its required fields, before anything has changed.
 */
export class MessageReceiver extends BaseReceiver {
  handleReceivedMessages(message: unknown): void {
    logger.info(COMMUNICATION, 'usePubNubHook | handleReceivedMessages : ', message);
    const text = message as ChannelText;
    const messageId = requiredId(text);
    const txt = wordsOf(text);
    if (txt === undefined) throw new Error(`The message ${messageId} has no text`);
    const entry = { txt, priority: text.Priority };
    const vehicleId = linkedVehicleId(store.getState());
    const storing = store.dispatch(
      insertMessage(createReceivePacket(entry, text.Addressee, messageId, timeOf(text))),
    );
    markMessageAsReceived(messageId);
    void storing.then((stored) => {
      // The channel may repeat a message. One that could not be stored is announced all the same.
      if (stored !== 'known' && linkedVehicleId(store.getState()) === vehicleId)
        announce({ ...entry, messageId });
    });
  }

  syncTextMessageStatus(message: unknown): void {
    const text = message as ChannelText;
    const messageId = requiredId(text);
    const { read, treated } = messageStatusType;
    if (text.Status !== read && text.Status !== treated) return;
    readByOffice.add(messageId);
    noteRead(messageId);
  }

  syncTextMessages(message: unknown): void {
    const { Inbox, Outbox, CleanMessages } = message as ChannelSync;
    const rows = [...toRows(Inbox, messageStatusType.inbox), ...toRows(Outbox, messageStatusType.outbox)];
    void store.dispatch(syncMessageData(rows, CleanMessages, getMessageTime()));
  }

  getMessageTypes(): readonly string[] {
    return Object.values(messagingMessageTypes);
  }

  override parseSuccess(type: string, answer: HttpResponse, contextData?: unknown): void {
    if (type === messagingMessageTypes.getMessages) {
      // The list itself comes over the real-time channel.
      const { newestMessageId = 0 } = (contextData ?? {}) as MessagingContext;
      store.dispatch(messagingActions.promiseList(newestMessageId));
    }
    if (type !== messagingMessageTypes.sendMessage) {
      logger.warn(COMMUNICATION, 'MessageReceiver | Unknown message type:', type);
      return;
    }
    try {
      const { messageId, vehicleMessageId } = answer.json as { messageId: number; vehicleMessageId: number };
      const { replyMessageId, vehicleId } = (contextData ?? {}) as MessagingContext;
      const note = (id: number, kind: MessagingDbUpdateType) =>
        void store.dispatch(updateMessageFields(id, kind, messageId, false, vehicleId));
      if (replyMessageId) {
        note(replyMessageId, messagingDbUpdateTypes.UPDATE_REPLY_MESSAGE_ID);
        // He may have left the vehicle since.
        void sendMessageStatus(updateStatusTypes.replied, replyMessageId, vehicleId);
      }
      note(vehicleMessageId, messagingDbUpdateTypes.UPDATE_MESSAGEID);
      if (readByOffice.delete(Number(messageId))) noteRead(Number(messageId), vehicleId);
    } catch (error) {
      logger.error(COMMUNICATION, 'MessageReceiver | exception while parsing response, exception: ', error);
    }
  }

  /** A refused message is not sent again, so the driver must not go on waiting for it. */
  override parseError(type: string, answer: HttpResponse, contextData?: unknown): void {
    super.parseError(type, answer, contextData);
    const { vehicleMessageId, vehicleId } = (contextData ?? {}) as MessagingContext;
    if (vehicleMessageId === undefined || staysInQueue(answer.statusCode)) return;
    const kind = messagingDbUpdateTypes.UPDATE_UNSENT_STATUS;
    void store.dispatch(
      updateMessageFields(vehicleMessageId, kind, messageStatusType.error, false, vehicleId),
    );
  }
}

function toRows(list: unknown, messageType: MessageKind): NewMessage[] {
  // Taken for an empty list, a missing one would cost the driver all his messages.
  if (!Array.isArray(list)) throw new Error(`The sync has no ${messageType}`);
  const rows: NewMessage[] = [];
  for (const text of list as (ChannelText | null)[]) {
    const messageId = idOf(text);
    if (!text || messageId === undefined) {
      logger.error(COMMUNICATION, 'MessageReceiver | syncTextMessages | message without an id: ', text);
      continue;
    }
    const isAnswered = messageType === messageStatusType.inbox && text.Status === messageStatusType.replied;
    rows.push({
      messageType,
      messageId,
      message: JSON.stringify({ txt: wordsOf(text) ?? '', atch: null }),
      messageStatus: text.Status,
      remoteUserId: text.Addressee,
      createDatetime: timeOf(text),
      relatedMessageId: isAnswered || null,
      vehicleMessageId: finite(text.vehicleMessageId),
      isFavorite: text.isFavorite === undefined ? undefined : String(text.isFavorite),
    });
  }
  return rows;
}

const finite = (value: unknown) => {
  const number = Number(value ?? Number.NaN);
  return Number.isFinite(number) ? number : undefined;
};

const wordsOf = ({ Text }: ChannelText) =>
  typeof Text === 'string' || typeof Text === 'number' ? String(Text) : undefined;

const idOf = (text: ChannelText | null) => finite(text?.ServerMsgId);

/**
 * The present time replaces one that is no date, or is too large: a time in milliseconds would keep the message the
 * newest for ever.
 */
function timeOf(text: ChannelText): number {
  const time = finite(text.Time);
  return time !== undefined && time >= 0 && time < MAX_JS_INDEX ? time : getMessageTime();
}

function requiredId(text: ChannelText): number {
  const id = idOf(text);
  if (id === undefined) throw new Error('The message has no id');
  return id;
}
