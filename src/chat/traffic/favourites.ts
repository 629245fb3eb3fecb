/** The service holds the favourites, and the cache a copy. A mark changes only when the service has confirmed it. */
import { store } from '@/core/store/store';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { chatLog, logOutcome } from '../chatLog';
import type { ChatResult } from '../client/ChatClient';
import { chatClient } from '../client/currentClient';
import { isMediaMessage } from '../formats/pictureRecords';
import { StatusCode, syncTypes } from '../state/chatCodes';
import type { ChatRow, PictureRecord } from '../state/chatTypes';
import { watchChatUser } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';
import type { FavouriteMessage } from '../state/serviceTypes';

type Done = (isSwitched: boolean) => void;

export const fetchSDKFavorites = async (): Promise<FavouriteMessage[]> => (await askForFavorites()) ?? [];

/** All favourites; nothing when the service gives no answer. */
export async function askForFavorites(): Promise<FavouriteMessage[] | undefined> {
  const isSameUser = watchChatUser();
  const result = await chatClient().getAllFavouriteMessages();
  if (!logOutcome('getAllFavouriteMessages', result) || !isSameUser()) return undefined;
  store.dispatch(messagingV2Actions.sdkDataSyncState(true, syncTypes.favourite));
  return result.data;
}

/** Adds the favourites to the stored ones. */
export async function saveFavoritesToDB(favourites: readonly FavouriteMessage[]): Promise<void> {
  chatLog.debug('Messaging | saveFavoritesToDB |', favourites.length);
  await store.dispatch(thunks.setFavoritesData(favourites));
}

/** Asks the service to change the mark. The star in the conversation follows when the service reports it. */
export async function favoriteChat(
  jid: string,
  msgId: string,
  favorite: boolean,
  row: ChatRow,
  conversationId = '',
  openFirst = false,
): Promise<ChatResult[]> {
  const isSameUser = watchChatUser();
  const results = await chatClient().updateFavouriteStatus(jid, [msgId], favorite);
  if (logOutcome('favoriteChat', results[0]) && isSameUser()) {
    await store.dispatch(thunks.updateFavoritesData(row, favorite, conversationId, openFirst));
  }
  return results;
}

export function setFavoriteChat(row: ChatRow, jid: string, conversationId: string, openFirst = false) {
  return favoriteChat(jid, row.msg_id, !row.favourite_status, row, conversationId, openFirst);
}

export async function setFavoriteUnFavoriteChat(
  row: ChatRow,
  jid: string,
  conversationId: string,
  done: Done,
): Promise<void> {
  const [first] = await setFavoriteChat(row, jid, conversationId).catch((error: unknown) => {
    chatLog.error('setFavoriteUnFavoriteChat | exception | ', error);
    return [];
  });
  done(first?.statusCode === StatusCode.SUCCESS);
}

/**
 * Changes the mark of a message. The pictures of a batch are messages of their own, and all get the mark of the batch.
 */
export function setFavoriteChatFromList(
  message: ChatRow,
  jid: string,
  conversationId: string,
  done: Done,
): void {
  const pictures = isMediaMessage(message.msg_type) ? (message.images ?? []) : [];
  const rows =
    pictures.length > 0 ? pictures.map((picture) => formatFevoriteChat(message, picture)) : [message];
  for (const row of rows) void setFavoriteUnFavoriteChat(row, jid, conversationId, done);
}

export function formatFevoriteChat(message: ChatRow, picture: PictureRecord): ChatRow {
  return {
    ...message,
    images: undefined,
    msg_id: picture.msg_id ?? message.msg_id,
    msg_status: picture.msg_status ?? message.msg_status,
    file_url: picture.file_url,
    fileName: picture.fileName,
  };
}
