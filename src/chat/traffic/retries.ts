/** Sends messages again that have not gone out. */
import { store } from '@/core/store/store';
import { mayTake } from '@/core/utils/longWaits';
import { withinTime } from '@/core/utils/promises';
import { noteChange, queueReplay } from '../cache/meanwhile';
import { getChatsData, getSendingMessages } from '../cache/messageRows';
import { getMessagingDbReference, inChatTurn } from '../cache/messagingv2DbHelper';
import { applyMessageStatus } from '../cache/storeMessages';
import { chatLog } from '../chatLog';
import { addressOf } from '../formats/chatAddresses';
import { generateMediaObject } from '../formats/pictureRecords';
import { MessageBodyType, messageStatusCode, mimeType, SDKQueueType } from '../state/chatCodes';
import type {
  ChatRow,
  ConversationAddress,
  ConversationRow,
  QueueItem,
  SendRequest,
  UnreadRequest,
} from '../state/chatTypes';
import { chatState, isChatReachable, isSDKConnected, watchChatUser } from '../state/chatUser';
import { defaultSendState } from '../state/conversationsState';
import { updateReduxQueue } from '../state/messagingReduxHelper';
import { sendMessage, sendStoredMessage, untilAnswered } from './sending';
import { unreadConversation } from './serviceCalls';
import { SendImagesAdapter } from './uploads';

/**
 * Sends all requests in the offline queue, in their order. Resolves when the service has answered, with whether a
 * message has to wait longer.
 */
export async function resentQueueItem(): Promise<boolean> {
  const { queue } = chatState();
  if (!isChatReachable()) return queue.some(({ type }) => type === SDKQueueType.SEND);
  noteChange(queueReplay);
  return (await Promise.all(queue.map(replay))).includes(true);
}

async function replay({ type, params }: QueueItem): Promise<boolean> {
  if (type === SDKQueueType.SEND) return sendStoredMessage(params as SendRequest);
  if (type !== SDKQueueType.UNREAD) return false;
  const { id, jid, status, queueId } = params as UnreadRequest;
  const { isSuccess } = await unreadConversation(id, jid, status, queueId);
  if (isSuccess) updateReduxQueue({ ...params, queue: false }, type);
  return false;
}

/**
 * Sends all messages of a driver who is leaving. Rejects if some have to stay on the device. Messages that the service
 * refuses do not count, since they would never go.
 */
export async function sendWaitingChats(): Promise<void> {
  await untilAnswered();
  if (chatState().queue.length === 0) return;
  if (store.getState().device.isConnected)
    await mayTake(connectionLimit, withinTime(connectionLimit, untilConnected()));
  // A new connection sends the queue by itself.
  await untilAnswered();
  if (await resentQueueItem()) throw new Error('Some chat messages have not been sent');
}

/** Milliseconds that the chat has to reconnect after a dead spot. */
const connectionLimit = 10_000;

function untilConnected(): Promise<void> {
  return new Promise((resolve) => {
    const stop = store.subscribe(look);
    look();
    function look() {
      if (!isSDKConnected()) return;
      stop();
      resolve();
    }
  });
}

/** The queued request to which the message belongs. */
function findQueuedRequest(row: Pick<ChatRow, 'group_id' | 'msg_id'>): SendRequest | undefined {
  const reference = row.group_id || row.msg_id;
  return chatState().queue.find(({ referenceId }) => referenceId === reference)?.params as
    | SendRequest
    | undefined;
}

/** Sends the message again. Without a connection it goes into the queue, and keeps its time. */
function sendAgain(
  row: ChatRow,
  address: ConversationAddress,
  stamp: string | undefined,
  fields: Partial<SendRequest>,
) {
  const { id, jid, type } = address;
  const request: SendRequest = {
    ...defaultSendState,
    id,
    jid,
    type,
    text: row.message ?? '',
    reply: row.reply_to ?? '',
    msgId: row.msg_id,
    referenceId: row.msg_id,
    status: messageStatusCode.SENDING,
    queue: true,
    ...fields,
  };
  const isLive = isSDKConnected();
  return sendMessage(request, !isLive, isLive, stamp);
}

export function retrySendingTextMessages(
  row: ChatRow,
  address: ConversationAddress,
  stamp?: string,
): Promise<void> {
  chatLog.debug('failed text object | data params | ', row.msg_id);
  return sendAgain(row, address, stamp, {});
}

/** `row.images` is newest first, as a conversation shows the pictures. */
export function reTrySendingMediaMessages(
  row: ChatRow,
  address: ConversationAddress,
  stamp?: string,
): Promise<void> {
  chatLog.debug('failed media object | data params | ', row.msg_id);
  const pictures = row.images?.length ? [...row.images].reverse() : [generateMediaObject(row)];
  const groupId = row.group_id || row.msg_id;
  const images = pictures.map(({ url, fileName, width, height, msg_id = row.msg_id, caption = '', thumb }) =>
    SendImagesAdapter({
      // The address on the device: once the picture is uploaded, `file_url` is the service's token.
      uri: url,
      name: fileName,
      type: mimeType.images,
      width,
      height,
      fileOptions: {
        msgId: msg_id,
        caption,
        groupId,
        fileSize: Number(row.file_size) || 0,
        thumbImage: thumb,
        totalAttachments: pictures.length,
      },
    }),
  );
  return sendAgain(row, address, stamp, { msgType: MessageBodyType.IMAGE, referenceId: groupId, images });
}

export function reTrySendingDocumentMessages(
  row: ChatRow,
  address: ConversationAddress,
  stamp?: string,
): Promise<void> {
  chatLog.debug('failed document object | data params | ', row.msg_id);
  const { url, fileName, width, height, caption, thumb } = row.images?.[0] ?? generateMediaObject(row);
  const size = Number(row.file_size) || 0;
  const isProtected = Boolean(row.isProtected);
  return sendAgain(row, address, stamp, {
    msgType: MessageBodyType.FILE,
    file: {
      uri: url,
      path: url,
      size,
      name: fileName,
      fileName,
      type: mimeType.pdf,
      width,
      height,
      isProtected,
    },
    options: { msgId: row.msg_id, caption, thumbImage: thumb, isProtected },
  });
}

/** Sends the messages that are stored as failed and that the queue does not know, oldest first. */
export async function reSyncFailedMessageFromDb(conversations: readonly ConversationRow[]): Promise<void> {
  const isSameUser = watchChatUser();
  // These requests may leave the queue while their rows are being read.
  const replayed = new Set(chatState().queue.map(({ referenceId }) => referenceId));
  const db = await getMessagingDbReference();
  if (!db) return;
  for (const { conversation_id: id, chat_type, data_retention_last_updated: stamp } of conversations) {
    const address = addressOf(id, chat_type);
    const failed = (await inChatTurn(() => getChatsData(db, id, true))) ?? [];
    const unqueued = failed.filter(
      (row) => !replayed.has(row.group_id || row.msg_id) && !findQueuedRequest(row),
    );
    for (const row of [...unqueued].reverse()) {
      if (!isSameUser()) return;
      if (row.msg_type === MessageBodyType.TEXT) await retrySendingTextMessages(row, address, stamp);
      if (row.msg_type === MessageBodyType.FILE) await reTrySendingDocumentMessages(row, address, stamp);
      if (row.msg_type !== MessageBodyType.IMAGE) continue;
      const batch = row.group_id ? unqueued.filter(({ group_id }) => group_id === row.group_id) : [row];
      const images = batch.map(generateMediaObject);
      if (row === batch.at(-1)) await reTrySendingMediaMessages({ ...row, images }, address, stamp);
    }
  }
}

/**
 * Queues the messages that were on their way when the app was closed, since their answers will not come any more. They
 * go out before all that the driver writes from now on.
 */
export async function queueUnansweredMessages(): Promise<void> {
  const unanswered = await inChatTurn(async () => {
    const db = await getMessagingDbReference();
    const messages = db ? await getSendingMessages(db) : [];
    await applyMessageStatus(
      messages.map((message) => ({ ...message, msgStatus: messageStatusCode.FAILED })),
    );
    return messages;
  });
  const conversationIds = new Set(unanswered?.map(({ fromUserId }) => fromUserId));
  await reSyncFailedMessageFromDb(
    chatState().groups.filter(({ conversation_id }) => conversationIds.has(conversation_id)),
  );
}
