/** The messages in the cache: a row in chats, with its text in messages and its attachment in media. */
import type { DbHelper } from '@/core/database/DbHelper';
import { chatLog } from '../chatLog';
import { ownFavouriteMark } from '../formats/messageFormats';
import { getTime, toMilliseconds } from '../formats/timeUnits';
import { messageStatusCode } from '../state/chatCodes';
import type { ChatRow, MessageBody, MessageMedia } from '../state/chatTypes';
import { getLoginId } from '../state/chatUser';
import { statesBefore } from '../state/messageProgress';
import type {
  ChatMessage,
  DownloadEvent,
  FavouriteEvent,
  MessageReference,
  StatusEvent,
  UploadEvent,
} from '../state/serviceTypes';
import { CHATS_TABLE, FAVORITES_TABLE, MEDIA_TABLE, MESSAGES_TABLE, RECENT_CHAT_TABLE } from './chatSchema';
import { comparePage, type PageRange, type StoredMessage } from './comparePage';
import { noteChange, storedHistoryOf } from './meanwhile';
import {
  dataCleanup,
  type InsertResult,
  inColumns,
  insertIntoDB,
  selectRows,
  timestampOrEmpty,
} from './messagingv2DbHelper';

export type MessageRecord = MessageBody & { msgId: string; publisherId?: string };
export type MediaRecord = MessageMedia & { msgId: string; timestamp?: number; conversation_id?: string };

const ofMessage = 'conversation_id = ? and msg_id = ?';

/** Selects the rows of the table, called `c`, with their texts and attachments. */
export const selectWithContent = (table: string): string =>
  `select c.*, 0 as view_file, m.message, m.nick_name, m.reply_to, f.group_id, f.width, f.height, f.caption, f.duration,
     f.fileName, f.file_url, f.thumb_image, f.file_size, f.local_path, f.is_downloaded, f.is_uploading, f.isProtected
   from ${table} c
   left join ${MESSAGES_TABLE} m on m.user = c.user and m.msg_id = c.msg_id
   left join ${MEDIA_TABLE} f on f.user = c.user and f.msg_id = c.msg_id`;

/** Newest first; nothing without a cache. */
export function getChatsData(db: DbHelper, conversationId: string, failedOnly?: boolean): Promise<ChatRow[]>;
export function getChatsData(
  db: DbHelper | undefined,
  conversationId: string,
  failedOnly?: boolean,
): Promise<ChatRow[] | undefined>;
export async function getChatsData(db: DbHelper | undefined, conversationId: string, failedOnly = false) {
  if (!db) return void chatLog.debug('getChatsData | The chat cache is not open');
  const rows = await selectRows<ChatRow>(
    db,
    `${selectWithContent(CHATS_TABLE)}
     where c.user = ? and c.conversation_id = ? ${failedOnly ? `and c.msg_status = ${messageStatusCode.FAILED}` : ''}
     order by c.timestamp desc, c._rowid_ desc`,
    [getLoginId(), conversationId],
  );
  // The service has given some messages without `createdAt`.
  return rows.map((row) => (row.created_at ? row : { ...row, created_at: dateOf(row.timestamp) }));
}

const dateOf = (timestamp: ChatRow['timestamp']) => getTime(toMilliseconds(timestamp));

/** Gives those of the ids whose messages are in the cache. */
export async function findStoredIds(db: DbHelper, msgIds: readonly string[]): Promise<Set<string>> {
  const sql = `select msg_id from ${CHATS_TABLE} where user = ? and msg_id in (${msgIds.map(() => '?')})`;
  const rows = await selectRows<Pick<ChatRow, 'msg_id'>>(db, sql, [getLoginId(), ...msgIds]);
  return new Set(rows.map(({ msg_id }) => msg_id));
}

export function insertChatsToDB(
  db: DbHelper,
  chats: readonly ChatMessage[],
  conversationId: string,
): Promise<InsertResult> {
  const rows = chats.map((chat) => ({
    user: getLoginId(),
    chat_type: chat.chatType,
    created_at: chat.createdAt || dateOf(chat.timestamp),
    delete_status: chat.deleteStatus,
    ...ownFavouriteMark(chat),
    conversation_id: conversationId,
    from_id: chat.fromUserId,
    from_jid: chat.fromUserJid,
    msg_id: chat.msgId,
    msg_status: chat.msgStatus,
    msg_type: chat.msgBody.message_type,
    profile_status: chat.profileUpdatedStatus ?? '',
    publisher_id: chat.publisherId,
    rowid: chat.rowId,
    // The service's time, since the clocks of the writers differ.
    timestamp: timestampOrEmpty(chat.timestamp) === '' ? '' : toMilliseconds(chat.timestamp),
    user_id: chat.userId,
  }));
  return insertIntoDB(db, CHATS_TABLE, ...inColumns(rows), true);
}

export function insertMessagesToDB(db: DbHelper, bodies: readonly MessageRecord[]): Promise<InsertResult> {
  const rows = bodies.map((body) => ({
    user: getLoginId(),
    msg_id: body.msgId,
    msg_type: body.message_type ?? '',
    message: body.message ?? '',
    nick_name: body.nickName ?? '',
    reply_to: body.replyTo ?? '',
    publisher_id: body.publisherId ?? '',
  }));
  return insertIntoDB(db, MESSAGES_TABLE, ...inColumns(rows), true);
}

export function insertMessageMediaToDB(db: DbHelper, medias: readonly MediaRecord[]): Promise<InsertResult> {
  const rows = medias.map((media) => ({
    user: getLoginId(),
    msg_id: media.msgId,
    group_id: media.groupId,
    width: media.originalWidth ?? media.width,
    height: media.originalHeight ?? media.height,
    caption: media.caption,
    duration: media.duration,
    fileName: media.fileName,
    file_url: media.file_url,
    is_downloaded: media.is_downloaded,
    is_uploading: media.is_uploading,
    local_path: media.local_path,
    thumb_image: media.thumb_image,
    file_size: media.file_size,
    timestamp: media.timestamp,
    conversationId: media.conversation_id ?? '',
    isProtected: media.isProtected ? 1 : 0,
  }));
  return insertIntoDB(db, MEDIA_TABLE, ...inColumns(rows), true);
}

/** `withTime`: the message also takes the time of the event. */
export async function updateDBMessageStatus(
  db: DbHelper,
  event: StatusEvent,
  withTime = false,
): Promise<void> {
  const { msgStatus, fromUserId, msgId } = event;
  await db.executeQuery(
    `update ${CHATS_TABLE} set msg_status = ? where ${ofMessage} and msg_status in (${statesBefore(msgStatus).join()})`,
    [msgStatus, fromUserId, msgId],
  );
  const time = withTime ? toMilliseconds(event.timestamp) : 0;
  if (!time) return;
  await db.executeQuery(`update ${CHATS_TABLE} set timestamp = ?, created_at = ? where ${ofMessage}`, [
    time,
    getTime(time),
    fromUserId,
    msgId,
  ]);
}

/** The driver's messages that are still marked as on their way, wherever the cache names them. */
export function getSendingMessages(db: DbHelper): Promise<MessageReference[]> {
  const from = (table: string) =>
    `select conversation_id as fromUserId, msg_id as msgId from ${table} where user = ? and msg_status = ?`;
  const values = [getLoginId(), messageStatusCode.SENDING];
  return selectRows(db, `${from(CHATS_TABLE)} union ${from(RECENT_CHAT_TABLE)}`, [...values, ...values]);
}

export async function favoriteDBMessage(db: DbHelper, event: FavouriteEvent): Promise<void> {
  await db.executeQuery(`update ${CHATS_TABLE} set favourite_status = ? where user = ? and ${ofMessage}`, [
    event.favouriteStatus,
    getLoginId(),
    event.fromUserId,
    event.msgId,
  ]);
}

/** The messages that were deleted in this run of the app. */
const deleted = new Set<string>();

/** Stores a page of the history, and drops what the service no longer has. */
export async function insertHistoryToDB(
  db: DbHelper,
  page: readonly ChatMessage[],
  conversationId: string,
  range: PageRange,
): Promise<InsertResult | undefined> {
  const stored = await selectRows<StoredMessage>(
    db,
    `select msg_id, msg_status, timestamp from ${CHATS_TABLE}
     where user = ? and (conversation_id = ? and timestamp > ? or msg_id in (${page.map(() => '?')}))`,
    [getLoginId(), conversationId, range.after, ...page.map(({ msgId }) => msgId)],
  );
  const { news, changed, gone } = comparePage(page, stored, range);
  if (news.length + changed.length + gone.length === 0) return undefined;
  noteChange(storedHistoryOf(conversationId));
  for (const { msgId, msgStatus, timestamp } of changed)
    await updateDBMessageStatus(db, { fromUserId: conversationId, msgId, msgStatus, timestamp }, true);
  for (const table of [CHATS_TABLE, FAVORITES_TABLE])
    await dataCleanup(db, table, `user = ? and msg_id in (${gone.map(() => '?')})`, [getLoginId(), ...gone]);
  const wanted = news.filter(({ msgId }) => !deleted.has(msgId));
  return insertChatsToDB(db, wanted, conversationId);
}

/** The text and the attachment of the message stay. */
export function deleteDBMessage(db: DbHelper, message: MessageReference): Promise<void> {
  deleted.add(message.msgId);
  return dataCleanup(db, CHATS_TABLE, ofMessage, [message.fromUserId, message.msgId]);
}

export async function updateDBMediaData(db: DbHelper, { messageId, fileToken }: UploadEvent): Promise<void> {
  await db.executeQuery(
    `update ${MEDIA_TABLE} set fileName = ?, file_url = ? where user = ? and msg_id = ?`,
    [fileToken, fileToken, getLoginId(), messageId],
  );
}

export async function updateDBMediaDownload(db: DbHelper, event: DownloadEvent): Promise<void> {
  await db.executeQuery(
    `update ${MEDIA_TABLE} set is_downloaded = ?, local_path = ? where user = ? and msg_id = ?`,
    [event.is_downloaded, event.local_path, getLoginId(), event.msg_id],
  );
}
