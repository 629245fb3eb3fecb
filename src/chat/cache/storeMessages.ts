/** Stores what is sent, received or fetched, in the cache and in the state. */
import { store } from '@/core/store/store';
import { chatLog } from '../chatLog';
import {
  formatChat,
  formatImageFile,
  formatMediaBody,
  formatRecentFromChat,
} from '../formats/messageFormats';
import { directoryLists, findStoredFile } from '../media/chatFolders';
import { MessageBodyType, messageStatusCode } from '../state/chatCodes';
import { unreadCountOf } from '../state/chatListUpdaters';
import type { ConversationAddress, SendRequest } from '../state/chatTypes';
import { chatState, lineOf, watchChatUser } from '../state/chatUser';
import {
  saveChatToRedux,
  updateDownloadReduxStatus,
  updateMediaReduxStatus,
} from '../state/messagingReduxHelper';
import { messagingV2Actions } from '../state/messagingV2Actions';
import type { ChatMessage, DownloadEvent, RecentChat, StatusEvent, UploadEvent } from '../state/serviceTypes';
import { getRecentChatsData } from './conversationRows';
import { deleteMsgFromOfflineMarkAsReadDb } from './markRows';
import type { MediaRecord, MessageRecord } from './messageRows';
import { messagingV2ActionThunks as thunks } from './messagingV2ActionThunks';
import { getMessagingDbReference, inChatTurn } from './messagingv2DbHelper';

export enum SaveChat {
  CHAT = 0,
  RECENT = 1,
  BOTH = 2,
}

/** An attachment whose file lies on the device already counts as downloaded. */
export async function getMediasFromChats(chats: readonly ChatMessage[]): Promise<MediaRecord[]> {
  const attached = chats.filter((chat) => chat.msgBody.media);
  if (attached.length === 0) return [];
  const names = await directoryLists().catch((error: unknown) => {
    chatLog.error('exception occurred at getMediasFromChats | ', error);
    return [];
  });
  return attached.map(
    ({ msgId, msgBody: { media, utcTimestamp }, timestamp, conversationId, fromUserId }) => {
      const found = media?.local_path ? undefined : findStoredFile(names, msgId, media?.fileName);
      return {
        ...media,
        msgId,
        timestamp: utcTimestamp ?? timestamp,
        conversation_id: conversationId ?? fromUserId ?? '',
        local_path: found ?? media?.local_path,
        is_downloaded: found ? 1 : 0,
      };
    },
  );
}

export function getMessagesFromChats(chats: readonly ChatMessage[]): MessageRecord[] {
  return chats.map(({ msgBody, msgId, publisherId }) => ({ ...msgBody, msgId, publisherId }));
}

/**
 * Attachments and texts are stored first: once the message's own row is there the message counts as known, and has to
 * be whole.
 */
async function saveContents(chats: readonly ChatMessage[]): Promise<boolean> {
  const isSameUser = watchChatUser();
  const medias = await getMediasFromChats(chats);
  if (!isSameUser()) return false;
  if (medias.length > 0 && !(await store.dispatch(thunks.setMediaData(medias, true)))) return false;
  return chats.length === 0 || store.dispatch(thunks.setMessagesData(getMessagesFromChats(chats), true));
}

/** Stores the conversation list of the service, or a page of one conversation's history. Tells whether it did. */
export async function saveChatToDB(
  chats: readonly RecentChat[],
  recent: boolean,
  address?: ConversationAddress,
  reload = false,
): Promise<boolean> {
  const isSameUser = watchChatUser();
  const isStored = await inChatTurn(async () => {
    chatLog.debug('Messaging | saveChatToDB |', chats.length, ' ', recent);
    if (!(await saveContents(chats))) return false;
    if (recent || !address) {
      const current = await notBehindCache(chats);
      return isSameUser() && store.dispatch(thunks.setRecentChatsData(current, true, true));
    }
    if (!(await store.dispatch(thunks.setChatsData(chats, address.id, true, reload ? address : undefined)))) {
      return false;
    }
    const isOpen = chatState().activeGroup.group.id === address.id;
    if (isOpen && !reload) await store.dispatch(thunks.refreshOpenChats(address.id));
    return true;
  });
  return isStored ?? false;
}

/**
 * The service's list must not hide a message that has still to go out, nor one that has arrived while the list was on
 * its way.
 */
async function notBehindCache(recents: readonly RecentChat[]): Promise<RecentChat[]> {
  const db = await getMessagingDbReference();
  const rows = new Map((db ? await getRecentChatsData(db) : []).map((row) => [row.conversation_id, row]));
  return recents.filter(({ fromUserId, msgId, timestamp }) => {
    const row = rows.get(fromUserId);
    return !row || row.delete_status || row.msg_id === msgId || timestamp >= Number(row.timestamp);
  });
}

/**
 * Does the same as `saveChatToDB` for a caller who has the turn already. Tells whether the messages themselves are
 * stored.
 */
export async function saveChatRowsToDB(
  conversationId: string,
  kind: SaveChat,
  chats: readonly ChatMessage[],
  recents: readonly RecentChat[],
): Promise<boolean> {
  const isSameUser = watchChatUser();
  if (!(await saveContents(chats))) return false;
  const isStored =
    kind === SaveChat.RECENT ||
    (await store.dispatch(thunks.setChatsData(chats, conversationId, true, undefined, false)));
  if (isStored && kind !== SaveChat.CHAT && isSameUser())
    await store.dispatch(thunks.setRecentChatsData(recents, true, true));
  chatLog.debug('Messaging | saveChatToDB |', conversationId, ' ', SaveChat[kind]);
  return isStored;
}

export async function saveReceiveChatToDB(
  conversationId: string,
  chat: ChatMessage,
  recent: RecentChat,
): Promise<void> {
  saveChatToRedux(conversationId, chat, recent);
  await saveChatRowsToDB(conversationId, SaveChat.BOTH, [chat], [recent]);
}

export function saveSendTextToDB(request: SendRequest, retention = ''): Promise<void> {
  return saveOwnChats(request, [formatChat(request)], retention);
}

/** A message a picture, each with its own caption. */
export function saveSendImageToDB(request: SendRequest, retention = ''): Promise<void> {
  const chats = request.images.map((picture) => {
    const { msgId, caption } = picture.fileOptions;
    return formatChat({
      ...request,
      msgId,
      media: formatImageFile(picture, MessageBodyType.IMAGE, caption),
    });
  });
  return saveOwnChats(request, chats, retention);
}

export function saveSendDocToDB(request: SendRequest, retention = ''): Promise<void> {
  const media = formatMediaBody({ ...request.file, ...request.options, message_type: MessageBodyType.FILE });
  const chat = formatChat({ ...request, msgId: request.options.msgId ?? request.msgId, media });
  return saveOwnChats(request, [chat], retention);
}

/** Shown only when it would outlive the app. Rejects for one that can neither be stored nor go out now. */
async function saveOwnChats(
  { id, queue: isSentAgain }: SendRequest,
  chats: ChatMessage[],
  retention: string,
): Promise<void> {
  const isSameUser = watchChatUser();
  // A driver who writes has read what stands above. A message that is sent again by itself does not show that.
  const unreadCount = isSentAgain ? unreadCountOf(lineOf(id)) : 0;
  const recentOf = (chat: ChatMessage) => ({
    ...formatRecentFromChat({ ...chat, data_retention_last_updated: retention }, id),
    unreadCount,
  });
  const isStored = await saveChatRowsToDB(id, SaveChat.BOTH, chats, chats.slice(-1).map(recentOf));
  if (!isSameUser()) return;
  if (!isStored && chats[0]?.msgStatus === messageStatusCode.FAILED)
    throw new Error('The cache has not taken the message');
  for (const chat of chats) saveChatToRedux(id, chat, recentOf(chat));
}

/** `withTime`: the message takes the time at which the service has stored it. */
export function updateSendDBStatus(event: StatusEvent, withTime = false): Promise<unknown> {
  return inChatTurn(() => applyMessageStatus(event, withTime));
}

/** The same, for a caller whose turn it is. */
export async function applyMessageStatus(event: StatusEvent, withTime = false): Promise<void> {
  await Promise.all([
    store.dispatch(thunks.updateRecentChatStatus(event)),
    store.dispatch(thunks.updateMessageStatus(event, withTime)),
  ]);
  const wasReadByDriver = !event.publisherId && event.msgStatus !== messageStatusCode.FAILED;
  if (!wasReadByDriver) return;
  if (event.fromUserId === chatState().activeGroup.group.id) {
    const info = { count: -1, messageId: event.msgId, conversationReferenceId: event.fromUserId };
    store.dispatch(messagingV2Actions.newUnreadMessages(info));
  }
  await deleteMsgFromOfflineMarkAsReadDb(event.msgId);
}

export function updateMediaDBStatus(upload: UploadEvent): Promise<unknown> {
  updateMediaReduxStatus(upload);
  return store.dispatch(thunks.updateMediaData(upload));
}

export function updateDownloadDBStatus(download: DownloadEvent, isInPreview: boolean): Promise<unknown> {
  return inChatTurn(() => {
    updateDownloadReduxStatus(download, isInPreview);
    return store.dispatch(thunks.updateMediaDownload(download));
  });
}
