/** What the driver has marked: favourites, and messages that were read without a connection. */
import type { DbHelper } from '@/core/database/DbHelper';
import { chatLog } from '../chatLog';
import { formatUserIdToJid } from '../formats/chatAddresses';
import { getTime } from '../formats/timeUnits';
import type { ChatRow } from '../state/chatTypes';
import { chatState, getLoginId } from '../state/chatUser';
import type { FavouriteMessage } from '../state/serviceTypes';
import { CHATS_TABLE, FAVORITES_TABLE, OFFLINE_MARK_AS_READ_TABLE } from './chatSchema';
import { selectWithContent } from './messageRows';
import {
  dataCleanup,
  getMessagingDbReference,
  type InsertResult,
  inColumns,
  insertIntoDB,
  selectRows,
  timestampOrEmpty,
} from './messagingv2DbHelper';

export interface ReadMark {
  jid: string;
  msgId: string;
  conversation_id?: string;
}

/** Stores a favourite that the driver has just marked. */
export function addFavoritesToDB(db: DbHelper, row: ChatRow): Promise<InsertResult> {
  const user = getLoginId();
  const now = new Date();
  const favourite = {
    user,
    chat_type: row.chat_type,
    created_at: row.created_at,
    favourite_by: user,
    favourite_status: 1,
    conversation_id: row.conversation_id,
    from_id: row.from_id,
    from_jid: row.from_jid,
    msg_id: row.msg_id,
    msg_status: row.msg_status,
    msg_type: row.msg_type,
    publisher_id: user,
    publisher_jid: formatUserIdToJid(user, row.chat_type),
    rowid: row.rowid,
    timestamp: timestampOrEmpty(row.timestamp),
    fav_msg_id: row.msg_id,
    fav_date: getTime(now.getTime() - now.getTimezoneOffset() * 60_000),
  };
  return insertIntoDB(db, FAVORITES_TABLE, ...inColumns([favourite]), true);
}

/** Compares the driver's marks with the service's whole list of them. */
export async function markOnlyFavorites(
  db: DbHelper,
  favourites: readonly FavouriteMessage[],
): Promise<void> {
  const user = getLoginId();
  const ids = favourites.map(({ msgId }) => msgId);
  const isMarked = `msg_id in (${ids.map(() => '?')})`;
  await dataCleanup(db, FAVORITES_TABLE, `user = ? and not ${isMarked}`, [user, ...ids]);
  await db.executeQuery(
    `update ${CHATS_TABLE} set favourite_status = ${isMarked} where user = ? and favourite_status <> (${isMarked})`,
    [...ids, user, ...ids],
  );
}

/** Stores favourites that the service knows. */
export function insertFavoritesToDB(
  db: DbHelper,
  favourites: readonly FavouriteMessage[],
): Promise<InsertResult> {
  const user = getLoginId();
  const rows = favourites.map((favourite) => ({
    user,
    chat_type: favourite.chatType,
    created_at: favourite.createdAt,
    favourite_by: favourite.favouriteBy,
    favourite_status: favourite.favouriteStatus,
    conversation_id: favourite.fromUserId,
    // The driver's own words must not appear as the other person's.
    from_id: favourite.publisherId === user ? user : favourite.fromUserId,
    from_jid: favourite.fromUserJid,
    msg_id: favourite.msgId,
    msg_status: favourite.msgStatus,
    msg_type: favourite.msgType,
    publisher_id: favourite.publisherId,
    publisher_jid: favourite.publisherJid,
    rowid: favourite.rowId,
    timestamp: timestampOrEmpty(favourite.timestamp),
    fav_msg_id: favourite.favMsgId,
    fav_date: favourite.favDate,
  }));
  return insertIntoDB(db, FAVORITES_TABLE, ...inColumns(rows), true);
}

/** Newest first. */
export function getFavoritesData(db: DbHelper, conversationId: string): Promise<ChatRow[]> {
  return selectRows(
    db,
    `${selectWithContent(FAVORITES_TABLE)} where c.user = ? and c.conversation_id = ? order by c.created_at desc`,
    [getLoginId(), conversationId],
  );
}

export function removeFavoritesToDB(
  db: DbHelper,
  row: Pick<ChatRow, 'conversation_id' | 'msg_id'>,
): Promise<void> {
  return dataCleanup(db, FAVORITES_TABLE, 'conversation_id = ? and msg_id = ?', [
    row.conversation_id,
    row.msg_id,
  ]);
}

export async function insertMarkAsReadMsgToDB(
  marks?: readonly { msgId: string; conversationId?: string; jid: string }[],
): Promise<InsertResult | undefined> {
  if (!marks) return void chatLog.debug('insertMarkAsReadMsgToDB | There are no marks');
  const rows = marks.map(({ msgId, conversationId = '', jid }) => ({
    msgId,
    conversation_id: conversationId,
    jid,
  }));
  return insertIntoDB(await getMessagingDbReference(), OFFLINE_MARK_AS_READ_TABLE, ...inColumns(rows), true);
}

export async function selectReadMarks(): Promise<ReadMark[]> {
  const db = await getMessagingDbReference();
  return db ? selectRows(db, `select * from ${OFFLINE_MARK_AS_READ_TABLE}`) : [];
}

export async function deleteMsgFromOfflineMarkAsReadDb(...msgIds: string[]): Promise<void> {
  const { db } = chatState();
  if (db) await dataCleanup(db, OFFLINE_MARK_AS_READ_TABLE, `msgId in (${msgIds.map(() => '?')})`, msgIds);
}
