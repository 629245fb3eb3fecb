/**
 * Hands the driver's messages to the service. A message that does not arrive there is marked as failed, and waits in
 * the offline queue.
 */
import { store } from '@/core/store/store';
import { newUuid } from '@/core/utils/uuid';
import { queueReplay, watchChanges } from '../cache/meanwhile';
import { inChatTurn } from '../cache/messagingv2DbHelper';
import {
  saveSendDocToDB,
  saveSendImageToDB,
  saveSendTextToDB,
  updateMediaDBStatus,
  updateSendDBStatus,
} from '../cache/storeMessages';
import { chatLog, inBackground, logOutcome } from '../chatLog';
import type { UploadResult } from '../client/ChatClient';
import { chatClient } from '../client/currentClient';
import { formatFailedChat, messageIdsOf } from '../formats/messageFormats';
import { MessageBodyType, SDKQueueType, StatusCode } from '../state/chatCodes';
import type { SendRequest } from '../state/chatTypes';
import { chatState, isChatReachable, isSDKConnected, watchChatUser } from '../state/chatUser';
import { noteRefusal, updateReduxQueue } from '../state/messagingReduxHelper';
import { messagingV2Actions } from '../state/messagingV2Actions';
import type { ChatMessage } from '../state/serviceTypes';
import { deleteChat } from './serviceCalls';
import { keepAttachments } from './uploads';

interface Kind {
  save(request: SendRequest, retention: string): Promise<void>;
  /** Sends the message. Resolves with whether a part of it has to wait. */
  send(request: SendRequest): Promise<boolean>;
  fail(request: SendRequest): void;
}

const kinds = new Map<string, Kind>([
  [MessageBodyType.TEXT, { save: saveSendTextToDB, send: sendTextChatToSDK, fail: handleSentFailed }],
  [MessageBodyType.IMAGE, { save: saveSendImageToDB, send: sendImageChatToSDK, fail: handleImagesFailed }],
  [MessageBodyType.FILE, { save: saveSendDocToDB, send: sendDocChatToSDK, fail: handleSentFailed }],
]);

/**
 * Resolves when the message is stored, and on its way or in the queue. Rejects when it would have to wait and cannot be
 * stored. `stored`: the message is in the cache already.
 */
export function sendMessage(
  request: SendRequest,
  stored: boolean,
  online: boolean,
  retention = '',
): Promise<void> {
  return onItsWay(handOver(request, stored, online, retention));
}

async function handOver(
  request: SendRequest,
  stored: boolean,
  online: boolean,
  retention: string,
): Promise<void> {
  const kind = kinds.get(request.msgType);
  if (!kind) return;
  const isSameUser = watchChatUser();
  let kept = request;
  if (!stored) {
    // Stored before it is sent, so that the acknowledgement finds the message.
    await inChatTurn(async () => {
      kept = await keepAttachments(request);
      if (isSameUser()) await kind.save(kept, retention);
    }).catch((error: unknown) => {
      chatLog.error('sendMessage | not stored | ', error);
      if (!online) throw error;
    });
  }
  if (!isSameUser()) return;
  // If the app has connected meanwhile, the queue has been sent already: a message that is put there now would stay.
  if (online || isChatReachable()) inBackground('sendMessage', kind.send(kept));
  else kind.fail(kept);
}

/** Sends a request that is stored already. Resolves when the service has answered, with whether a part has to wait. */
export async function sendStoredMessage(request: SendRequest): Promise<boolean> {
  return (await kinds.get(request.msgType)?.send(request)) ?? false;
}

const onTheirWay = new Set<Promise<unknown>>();

function onItsWay<Result>(work: Promise<Result>): Promise<Result> {
  const noted = work.finally(() => onTheirWay.delete(noted));
  onTheirWay.add(noted);
  return noted;
}

/** Resolves when every message that was handed over is stored, and the service has taken or refused it. */
export async function untilAnswered(): Promise<void> {
  while (onTheirWay.size > 0) await Promise.allSettled(onTheirWay);
}

/** Messages that the driver has recalled before the service had them. */
const withdrawn = new Set<string>();

/** Takes recalled messages out of the queue. A message that is on its way already is recalled when it has arrived. */
export function withdraw(msgIds: readonly string[]): void {
  for (const id of msgIds) withdrawn.add(id);
  const { queue } = chatState();
  const others = queue.filter(({ params }) => !messageIdsOf(params).some((id) => withdrawn.has(id)));
  store.dispatch(messagingV2Actions.updateQueue(others, false));
}

/** Recalls the withdrawn messages that have reached the service after all: only its answer was lost. */
export function recallWithdrawn(jid: string, arrived: readonly Pick<ChatMessage, 'msgId'>[]): void {
  const msgIds = arrived.map(({ msgId }) => msgId).filter((id) => withdrawn.has(id));
  if (msgIds.length > 0) inBackground('recall', deleteChat(jid, msgIds));
}

export function sendTextChatToSDK(request: SendRequest): Promise<boolean> {
  const { jid, text, msgId, reply } = request;
  return judge('sendTextMessage', request, async () => [
    await chatClient().sendTextMessage(jid, text, msgId, reply),
  ]);
}

export function sendImageChatToSDK(request: SendRequest): Promise<boolean> {
  const { jid, images, reply } = request;
  return judge('sendImageChatToSDK', request, () => chatClient().sendMultipleImages(jid, images, reply));
}

export function sendDocChatToSDK(request: SendRequest): Promise<boolean> {
  const { jid, file, options } = request;
  return judge('sendDocChatToSDK', request, async () => [
    await chatClient().sendDocumentMessage(jid, file, options),
  ]);
}

const judge = (...asked: Parameters<typeof judgeAnswer>) => onItsWay(judgeAnswer(...asked));

/**
 * Marks each message of the request by the service's answer. Resolves with whether a part has to wait. A message that
 * the service has taken stays "Sending" until its acknowledgement comes.
 */
async function judgeAnswer(
  name: string,
  request: SendRequest,
  call: () => Promise<UploadResult[] | undefined>,
): Promise<boolean> {
  const isSameUser = watchChatUser();
  const hasChanged = watchChanges();
  const ids = messageIdsOf(request);
  noteRefusal(request, false);
  const results = await call().catch((error: unknown): UploadResult[] => {
    chatLog.error(`Messaging SDK ${name} | exception `, error);
    return ids.map(() => ({ statusCode: StatusCode.ERROR }));
  });
  if (!results || !isSameUser()) return false;
  let taken = 0;
  let hasToWait = false;
  for (const [index, result] of results.entries()) {
    const { statusCode, fileToken, messageId = ids[index] ?? request.msgId } = result;
    const isTaken = logOutcome(name, result);
    if (withdrawn.has(messageId)) {
      // Counts as taken, so that the rest of the batch is not sent again because of it.
      taken += 1;
      if (isTaken) inBackground('recall', deleteChat(request.jid, [messageId]));
    } else if (isTaken) {
      taken += 1;
      if (fileToken) inBackground(name, updateMediaDBStatus({ messageId, fileToken }));
    } else if (statusCode === StatusCode.ERROR || statusCode === StatusCode.INVALID) {
      handleSentFailed(request, messageId);
      hasToWait ||= statusCode === StatusCode.ERROR;
      // Without a connection, it was not the service that refused.
      if (isSDKConnected()) noteRefusal(request, true);
    }
  }
  if (request.queue && taken === ids.length)
    updateReduxQueue({ ...request, queue: false }, SDKQueueType.SEND);
  // The app has reconnected meanwhile, and the queue has gone out without this request.
  if (hasToWait && hasChanged(queueReplay) && isChatReachable())
    return judgeAnswer(name, { ...request, queue: true }, call);
  return hasToWait;
}

/** Marks a message of the request as failed. Queues the request, unless it comes from the queue. */
export function handleSentFailed(request: SendRequest, msgId = request.msgId): void {
  inBackground('handleSentFailed', updateSendDBStatus(formatFailedChat(request, msgId)));
  if (!request.queueId) updateReduxQueue({ ...request, queue: true, queueId: newUuid() }, SDKQueueType.SEND);
}

/** In the list the last picture stands for the batch, and one failed picture shows the whole batch as failed. */
export function handleImagesFailed(request: SendRequest): void {
  handleSentFailed(request, request.images.at(-1)?.fileOptions.msgId);
}
