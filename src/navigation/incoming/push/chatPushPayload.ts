/*
 * Builds the local notification for a push of the chat service. `getNotificationPayloadMF` parses
 * the push, drops it if its feature is disabled, and merges the result of `contentsOf` with the
 * push's own fields and the defaults. `contentsOf` sorts by kind: link and trip events are
 * decrypted from the push, linking events use its plain texts, and the rest are taken as chat
 * messages, which are fetched and, if the app is not active, stored. Undefined contents mean that
 * no notification is made.
 */
import { getUserIdFromJid } from '@/chat/formats/chatAddresses';
import { formatChat } from '@/chat/formats/messageFormats';
import { handleReceivedMessage } from '@/chat/service/messageEvents';
import { ChatType, MessageType, messageStatusCode } from '@/chat/state/chatCodes';
import type { ChatMessage } from '@/chat/state/serviceTypes';
import { isFeatureDisabled } from '@/core/configuration/features/featureAccessControl';
import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { getNotificationMessage, isMediaFile } from '@/core/notifications/chatNotificationText';
import {
  defaultConfiguration,
  type LocalNotificationPayload,
  pushMessageTypes,
} from '@/core/notifications/notificationConstants';
import { isForAnotherDriver, validateEvent } from '@/core/realtime/data/eventChecks';
import { readEventPart } from '@/core/realtime/data/RealTimeEventData';
import { failureText } from '@/core/utils/failures';
import { currentAppState } from '@/platform/lifecycle/appState';
import { parseNotification, type ReceivedNotification } from '@/platform/notifications/NotificationEvent';
import { isLatestUnlinkEvent } from '@/vehiclelink/events/handlingEventsBasedOnTimestamp';
import type { DriverLinkEvent } from '@/vehiclelink/vehicleLinkTypes';
import {
  type DecryptedChatMessage,
  type DecryptedEvent,
  decryptMessage,
  fetchChatMessage,
} from './chatPushContents';
import { isTripPush, type Push } from './Push';

/** Contents for the notification that replace the push's own fields. */
interface Contents {
  title?: string;
  body?: string;
  tag?: string;
  type?: string;
  /**
   * Only undefined is replaced by an empty object in the payload; `false` passes through the `??`
   * there and stays `false`.
   */
  payloadDetails?: object | false;
  chatMessage?: DecryptedChatMessage;
}

const { chatType, eventType } = appConstants;

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

/** The notification for a push of the chat service; nothing when there is to be none. Never rejects. */
export async function getNotificationPayloadMF(
  received: ReceivedNotification<Push>,
): Promise<LocalNotificationPayload | undefined> {
  try {
    const remoteMessage = parseNotification(received);
    const { data } = remoteMessage;
    // Comes before any decryption or request, so a push for a disabled feature costs neither and
    // stores nothing. A push without `push_name` passes.
    if (appConstants.featureControl && data.push_name && isFeatureDisabled(data.push_name)) {
      logInfo(
        'Ignoring Push Notification ',
        remoteMessage,
        'Reason - Corresponding feature is disabled for the driver',
      );
      return undefined;
    }
    const contents = await contentsOf(remoteMessage);
    if (!contents) return undefined;
    const { chatMessage } = contents;
    // Removes one leading minus only: "-123" becomes "123", while "12-3" stays as it is. The same
    // id goes into `userInfo` as `notificationId`, so the two must be changed together.
    const id = remoteMessage.id.replace(/^-/, '');
    // The defaults are spread first so that the fields below win. Addresses and message ids use
    // `||`, so an empty value also falls back to the push's field; title and message use `??`, so
    // an empty text is kept.
    return {
      ...defaultConfiguration,
      id,
      title: contents.title ?? chatType.newMessage,
      message: contents.body ?? '',
      userInfo: {
        to_jid: chatMessage?.toUserJid || data.to_jid || '',
        msgId: chatMessage?.msgId || data.message_id || '',
        messageType: chatMessage?.message_type ?? data.type,
        type: contents.type ?? pushMessageTypes.conversations,
        user_jid: data.user_jid,
        chat_type: data.chat_type,
        message_id: data.message_id,
        push_from: data.push_from,
        notificationId: id,
      },
      group: getUserIdFromJid(data.user_jid),
      tag: contents.tag ?? data.message_id ?? '',
      payloadDetails: contents.payloadDetails ?? {},
    };
  } catch (error) {
    // Failures of decryption, of the request and of storing the message all end here, since each
    // is awaited inside the `try`. Such a push yields no notification.
    logger.debug(
      LogFeatures.PUSH_NOTIFICATION,
      'exception  |  mirror_fly notification | ',
      failureText(error),
    );
    return undefined;
  }
}

async function contentsOf(remoteMessage: Push): Promise<Contents | undefined> {
  const { push_name, push_title, push_content, type, message_content } = remoteMessage.data;
  const isLinkEvent = push_name === appConstants.driverLinkVersion;
  if (isLinkEvent || isTripPush(remoteMessage)) {
    const event = await decryptMessage(remoteMessage);
    const { payloadDetails } = event;
    // `payloadDetails` is `false` for an event that `decryptMessage` does not keep; there is then
    // nothing to compare, and the driver check is skipped.
    if (payloadDetails && isForAnotherDriver(payloadDetails)) return undefined;
    if (isLinkEvent) return linkContentsOf(event);
    // Trip notifications take their texts from the push's open fields, not from the decrypted
    // event. `isTripPush` accepts the trip name in either `push_name` or `type`, hence the
    // fallback for the type.
    return {
      title: push_title || chatType.newMessage,
      body: push_content || chatType.newMessage,
      type: push_name || type,
      payloadDetails,
    };
  }
  if (push_name === eventType.linkingEvents) {
    return { title: push_title, body: push_content, tag: eventType.linkEventsV2, type: eventType.others };
  }
  const chatMessage = await fetchChatMessage(remoteMessage);
  // Awaited so that the message is stored before the payload is returned, and so before a
  // notification made from it can be tapped.
  if (chatMessage) await storeChatPushWhenInactive(chatMessage, remoteMessage);
  // A message that could not be had still gives a notification: the body is then made from the
  // kind of the message alone. No title is set, so the general one for new messages is used.
  return {
    body: getNotificationMessage(message_content, chatMessage?.nickName, chatMessage?.message),
    chatMessage,
  };
}

/** Contents for an event about the driver's vehicle; nothing for one that is older than the last known change. */
async function linkContentsOf({
  title,
  message,
  payloadDetails,
}: DecryptedEvent): Promise<Contents | undefined> {
  const record = readEventPart<DriverLinkEvent>((payloadDetails || undefined)?.detail);
  // The configuration chooses between two checks of the same record; either one's falsy result
  // means no notification.
  const isValid = await (appConstants.supportOfflineLinking
    ? isLatestUnlinkEvent(record)
    : validateEvent(record));
  logInfo('Forcelogout Notification Payload ', payloadDetails, 'Event Validity :', isValid);
  // Tag, type and details are left out, so the payload falls back to the push's message id as tag,
  // the conversations type and empty details.
  return isValid ? { title, body: message } : undefined;
}

/**
 * Stores the message of a push, so that the driver sees it at once when he taps the notification. An open app gets the
 * message from the chat connection.
 */
async function storeChatPushWhenInactive(decrypted: DecryptedChatMessage, notification: Push): Promise<void> {
  const { message_content, user_jid: jid, message_id: msgId } = notification.data;
  if (isMediaFile(message_content) || !decrypted.message || !decrypted.message_type) return;
  // Every state other than "active" counts as not open, so a push that arrives while the app is in
  // the background is stored. Without the partner's address or the message id no record can be
  // built.
  if (currentAppState() === 'active' || !jid || !msgId) return;
  const chat = formatChat({ jid, text: decrypted.message, type: ChatType.CHAT, msgId });
  const message = toReceivedChatMessage(chat, decrypted, notification);
  logInfo('recentMessage | ', message);
  await handleReceivedMessage(message, true, false);
}

function toReceivedChatMessage(
  chat: ChatMessage,
  decrypted: DecryptedChatMessage,
  { data }: Push,
): ChatMessage {
  const toUserJid = decrypted.toUserJid || data.to_jid;
  const senderId = getUserIdFromJid(chat.fromUserJid);
  // A missing time becomes NaN, and `NaN > 0` is false, so `chat.timestamp` is kept below. Zero
  // and negative values take the same path.
  const written = Number(decrypted.utcTimestamp);
  // The chat is spread first so that the fields below replace its own, which marks the record as
  // received and delivered. Sender and publisher both derive from `chat.fromUserJid` and must stay
  // the same.
  return {
    ...chat,
    // A push may come hours later. A message without a time gets the present one, until the chat itself brings the
    // message.
    timestamp: written > 0 ? written * 1000 : chat.timestamp,
    msgBody: { ...chat.msgBody, nickName: decrypted.nickName },
    toUserJid,
    msgStatus: messageStatusCode.DELIVERED,
    msgType: MessageType.RECEIVED,
    fromUserId: senderId,
    toUserId: getUserIdFromJid(toUserJid),
    publisherJid: chat.fromUserJid,
    publisherId: senderId,
  };
}
