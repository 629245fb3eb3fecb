/*
 * Turns the encrypted parts of a push into readable contents, by two paths. For a chat message the
 * push brings only identifiers: `fetchChatMessage` sends them through `decryptAPI` to the chat
 * service, whose answer holds the encrypted contents. For an event the encrypted text is in the
 * push itself, and `decryptMessage` reads it without a request. Both paths end in `readEncrypted`,
 * which uses the key of the environment that is current in the store.
 */
import { renewChatToken } from '@/chat/service/chatToken';
import { USER_TOKEN } from '@/chat/state/chatCodes';
import { bffTimes } from '@/core/bff/bffTimes';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { HttpClient } from '@/core/bff/HttpClient';
import { httpStatusCodes } from '@/core/bff/HttpResponse';
import { appConstants } from '@/core/constants/appConstants';
import { findEnvironment } from '@/core/environments/environments';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { RealTimeEventData } from '@/core/realtime/data/RealTimeEventData';
import { store } from '@/core/store/store';
import { decryptMessage as decrypt } from '@/platform/notifications/decryptMessage';
import { getSecret } from '@/platform/storage/secureStore';
import { isTripPush, type Push } from './Push';

export interface DecryptedChatMessage {
  chatType?: string;
  msgId?: string;
  fromUserJid?: string;
  toUserJid?: string;
  message?: string;
  message_type?: string;
  nickName?: string;
  /** When the message was written, in milliseconds. Some messages lack it. */
  utcTimestamp?: number;
}

/** An event of the fleet platform, with the text of its notification. */
export interface DecryptedEvent {
  title?: string;
  message?: string;
  payloadDetails: RealTimeEventData | false;
}

/** The body of the answer. Its status counts, and not that of the HTTP answer. */
interface DeliveryAnswer {
  status?: number;
  data?: { messageContent?: string; messageId?: string; chatType?: string };
}

const client = new HttpClient();

const logDebug = (...parts: unknown[]) => logger.debug(LogFeatures.PUSH_NOTIFICATION, ...parts);

/**
 * Looks the environment up at each call, so a change of it in the store takes effect with the next
 * push. An environment without messaging settings throws, which makes both paths reject.
 */
function chatService() {
  const { messagingConfig } = findEnvironment(store.getState().config.environment?.name);
  if (!messagingConfig) throw new Error('This environment has no chat service');
  return messagingConfig;
}

/**
 * The message id takes part in the decryption, so text and id must come from the same message. A
 * result that is not JSON makes the promise reject.
 */
const readEncrypted = async (cipherText = '', messageId = '') =>
  JSON.parse(await decrypt(cipherText, messageId, chatService().encrypt_key));

/** Fetches the message that a push announces, with new tokens if the old ones have run out. Rejects without network. */
export async function fetchChatMessage(remoteMessage: Push): Promise<DecryptedChatMessage | undefined> {
  let answer = await decryptAPI(remoteMessage);
  if (answer && 'tokenExpired' in answer) {
    const token = await renewChatToken();
    // Tokens are renewed once at most. If the second try also reports an expired token, or no
    // token could be had, the result is undefined, as for a message that the service did not
    // deliver.
    answer = token ? await decryptAPI(remoteMessage, token) : undefined;
  }
  return answer && 'tokenExpired' in answer ? undefined : answer;
}

/** Reports the message as delivered to the chat service, whose answer has its contents. */
export async function decryptAPI(
  { data }: Push,
  token?: string,
): Promise<DecryptedChatMessage | { tokenExpired: true } | undefined> {
  // A token that is passed in wins over the stored one, so the second try does not depend on what
  // the store holds by then.
  const userToken = token ?? (await getSecret(USER_TOKEN)) ?? '';
  const { json } = await client.put(chatService().api_url + driverBFFRoutes.mfDecryptApi, {
    headers: { 'Content-Type': 'application/json', Authorization: userToken },
    body: JSON.stringify({
      chatType: data.type,
      messageId: data.message_id,
      userToken,
      messageFrom: data.sent_from,
      messageTo: data.to_jid,
      offline: false,
      carbon: false,
    }),
    timeLimit: bffTimes.answerLimit,
  });
  if (!json || typeof json !== 'object') throw new Error('The answer of the chat service is no JSON');
  logDebug('decryptAPI | response  |  ', json);
  const { status, data: delivery } = json as DeliveryAnswer;
  // Checked before the general test of the status below, which would turn an expired token into a
  // missing message, and `fetchChatMessage` would not renew it.
  if (status === httpStatusCodes.unAuthorized) {
    logDebug('mirrorFly token expired | Generate new token');
    return { tokenExpired: true };
  }
  if (status !== httpStatusCodes.success || !delivery?.messageContent) return undefined;
  const { message, message_type, nickName, utcTimestamp } = await readEncrypted(
    delivery.messageContent,
    delivery.messageId,
  );
  return {
    chatType: delivery.chatType,
    msgId: delivery.messageId,
    fromUserJid: data.sent_from,
    toUserJid: data.to_jid,
    message,
    message_type,
    nickName,
    utcTimestamp,
  };
}

/** Decrypts the event in a push. */
export async function decryptMessage(remoteMessage: Push): Promise<DecryptedEvent> {
  const event = await readEncrypted(remoteMessage.data.push_detail, remoteMessage.data.message_id);
  logger.info(LogFeatures.PUSH_NOTIFICATION, 'Forcelogout Notification Payload ', ' info|', event);
  // The link kind is read from the decrypted event, the trip kind from the push's open fields. For
  // other events `payloadDetails` becomes `false`, while title and message are still returned.
  const isKept = event.detailType === appConstants.eventType.linkEventsV2 || isTripPush(remoteMessage);
  return {
    title: event.notification?.title,
    message: event.notification?.body,
    payloadDetails: isKept && event,
  };
}
