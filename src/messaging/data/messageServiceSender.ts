import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes as routes } from '@/core/bff/driverBFFRoutes';
import { type HttpAction, httpActions } from '@/core/bff/HttpResponse';
import { waitsForNetwork } from '@/core/bff/sendFailures';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { withinTime } from '@/core/utils/promises';
import type { UpdateStatus } from '../state/messageConstants';
import { createMessageData, type NewMessage } from './messagePackets';

/** `navigation/queuedMessageTypes.ts` names the types that wait in the queue until the backend has answered. */
export const messagingMessageTypes = {
  sendMessage: 'SEND MESSAGE',
  getMessages: 'GET MESSAGES',
  updateMessageStatus: 'UPDATE_MESSAGE',
  addressBook: 'ADDRESS BOOK',
  favoriteMessage: 'FAVORITE MESSAGE',
  deleteMessage: 'DELETE MESSAGE',
  messageRead: 'MESSAGE READ',
  registerSNS: 'REGISTER SNS',
  revokeSNS: 'REVOKE SNS',
  messageReceived: 'MESSAGE RECEIVED',
} as const;

export interface MessagingContext {
  /** The vehicle whose messages are requested. */
  Id?: string;
  /** The newest message that the app knew at the time of the request. */
  newestMessageId?: number;
  /** The message that a reply answers. */
  replyMessageId?: number;
  /** The vehicle of the message, which may wait in the queue until the driver has left that vehicle. */
  vehicleId?: number | string;
  /** The number that the phone has given the message: a refusal does not name the message. */
  vehicleMessageId?: number;
  /** The message as the phone stores it. Needed if the app is ended before that has happened. */
  row?: NewMessage;
  [field: string]: unknown;
}

const types = messagingMessageTypes;
const { get, patch, post } = httpActions;

const requests = new Map<string, [method: HttpAction, route: string]>([
  [types.sendMessage, [post, routes.sendMessage]],
  [types.getMessages, [get, routes.getMessages]],
  [types.updateMessageStatus, [patch, routes.updateStatus]],
  [types.addressBook, [post, routes.addressbook]],
  [types.favoriteMessage, [patch, routes.favoriteMessage]],
  [types.deleteMessage, [patch, routes.deleteMessage]],
  [types.messageRead, [patch, routes.readMessage]],
  [types.registerSNS, [post, routes.registerSNS]],
  [types.revokeSNS, [post, routes.revokeSNS]],
]);

/**
 * Milliseconds. If the queue has no room, the message goes out at once, and the driver waits for its answer. Without
 * this limit he would wait for as long as a request may take.
 */
const longestWait = 10_000;

/**
 * Hands the request to the client, and waits only until a message is in the queue. `MessageReceiver` takes the answer.
 * `isKept`: the driver still has the text before him, so this rejects when the message can be neither queued nor sent.
 */
export async function messageServiceSender(
  type: string,
  body: string,
  contextData?: MessagingContext,
  isKept = false,
): Promise<void> {
  const request = requests.get(type);
  if (!request) {
    throw new Error(`messageServiceSender | unknown message type provided: ${JSON.stringify(type)}`);
  }
  const [method, path] = request;
  const route =
    type === types.getMessages ? `${path}/${encodeURIComponent(contextData?.Id ?? '')}/dates/0/0` : path;
  const message = new BffMessage(route, body, type, contextData, method, messagePriorities.high);
  if (isKept) {
    message.isKeptBySender = true;
    message.answerLimit = longestWait;
  }
  // In a dead spot, the client also rejects a message that it has queued. That one must not be sent again.
  const handedOver = BFFClient.sendMessage(message).catch((error: unknown) => {
    logger.error(
      LogFeatures.COMMUNICATION,
      'messageServiceSender | error when trying to send message',
      error,
    );
    if (isKept && error !== waitsForNetwork) throw error;
  });
  if (isKept) return void (await handedOver);
  if (type === types.sendMessage) await withinTime(longestWait, handedOver).catch(() => undefined);
}

/**
 * Asks for the messages. The list itself comes over the real-time channel. `newestMessageId`: the newest message that
 * the phone knows.
 */
export function requestMessages(vehicleId: number | string, newestMessageId: number): Promise<void> {
  return messageServiceSender(types.getMessages, '', { Id: String(vehicleId), newestMessageId });
}

/** Messages to this vehicle's dispatchers that wait in the queue, as the phone stores them. Any driver's count. */
export async function getWaitingMessages(vehicleId: number | string): Promise<NewMessage[]> {
  const contexts = await BFFClient.getWaitingContexts([types.sendMessage], true);
  return (contexts as (MessagingContext | null)[]).flatMap(
    (context) => (context?.vehicleId === vehicleId && context.row) || [],
  );
}

/**
 * Reports a message as delivered, read or deleted. If the report has to wait in the queue, a request for the messages
 * waits behind it: an earlier list would undo what the driver has done.
 */
export function sendMessageStatus(
  status: UpdateStatus,
  messageId: number,
  vehicleId?: number | string,
): Promise<void> {
  const update = createMessageData(status, messageId, vehicleId);
  return messageServiceSender(types.updateMessageStatus, JSON.stringify(update), update);
}
