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

/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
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
  /** The vehicle whose messages are asked for. */
  Id?: string;
  /** The newest message that the app knew when it asked. */
  newestMessageId?: number;
  /** The message that a reply answers. */
  replyMessageId?: number;
  /** The vehicle to which the message belongs. It may wait in the queue until the driver has left that vehicle. */
  vehicleId?: number | string;
  /** The message's own number on this vehicle: a refusal does not name the message. */
  vehicleMessageId?: number;
  /** The message as the phone keeps it, should the app be ended before it is written there. */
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

/** Milliseconds. A message that the queue has no room for goes out at once, which takes longer than a driver can wait. */
const longestWait = 10_000;

/**
 * Hands the request over, and waits only until a message to send is in the queue; `MessageReceiver` gets the answer.
 * With `isKept` the driver still has the message before him, and hears it when it can be neither queued nor sent.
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
  // In a dead spot the client also rejects what it has put into its queue: nobody may send that again.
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

/** The list itself comes on the real-time channel. `newestMessageId`: the newest message that the phone knows. */
export function requestMessages(vehicleId: number | string, newestMessageId: number): Promise<void> {
  return messageServiceSender(types.getMessages, '', { Id: String(vehicleId), newestMessageId });
}

/** The messages to this vehicle's dispatchers that wait in the queue, as the phone keeps them. */
export async function getWaitingMessages(vehicleId: number | string): Promise<NewMessage[]> {
  const contexts = (await BFFClient.getWaitingContexts([types.sendMessage])) as (MessagingContext | null)[];
  return contexts.flatMap((context) => (context?.vehicleId === vehicleId && context.row) || []);
}

/**
 * Tells the backend what has become of a message. The report waits in the queue when it has to, and a request for the
 * messages waits behind it there. Otherwise their list would take back what the driver has done.
 */
export function sendMessageStatus(status: UpdateStatus, messageId: number): Promise<void> {
  const update = createMessageData(status, messageId);
  return messageServiceSender(types.updateMessageStatus, JSON.stringify(update), update);
}
