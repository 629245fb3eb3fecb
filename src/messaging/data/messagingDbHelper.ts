import { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows, type SchemaDescription } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { secondsSince2000ToDateTime } from '@/core/utils/dateTimeUtils';
import { base64ToText } from '@/platform/files/base64';
import type { SqlParameter } from '@/platform/storage/sql';
import { type Message, type MessageBody, newestIdOf } from '../state/Message';
import {
  isReadStatus,
  type MessagingDbUpdateType,
  messageStatusType,
  messagingDbUpdateTypes,
  textBubbleStatusTypes,
} from '../state/messageConstants';
import { mergeList, type OwnMessage } from './mergeList';
import type { NewMessage } from './messagePackets';

type VehicleId = Message['vehicleId'];

export interface StoredMessage extends Omit<Message, 'message' | 'messageStatus'> {
  message: string;
  messageStatus: string | null;
}

const { MESSAGING } = LogFeatures;
const { received, replied, sent, notReceived, error: refused, inbox, outbox } = messageStatusType;

/** Values of `isDelete` for hidden messages: the driver has deleted the message, or the last list lacks it. */
const [deleted, missing] = [1, 2];

const schema: SchemaDescription = {
  version: 1,
  upgrades: {
    to_latest_version: [
      // The ids of messages are numbers, since all messages up to an id are marked as read at once.
      `CREATE TABLE messages (
        id INTEGER PRIMARY KEY AUTOINCREMENT, vehicleId INTEGER NOT NULL, remoteUserId TEXT, messageId INTEGER,
        message TEXT NOT NULL, messageStatus TEXT, vehicleMessageId INTEGER, messageType TEXT NOT NULL,
        createDatetime TEXT NOT NULL, isFavorite TEXT NOT NULL, isDelete INTEGER NOT NULL DEFAULT 0,
        relatedMessageId INTEGER, receiveDatetimeStatus TEXT)`,
      `CREATE TABLE favorites (
        vehicleId INTEGER NOT NULL, favoriteMessageId INTEGER NOT NULL,
        PRIMARY KEY (favoriteMessageId, vehicleId))`,
    ],
  },
};

/** The columns of a stored message, in the order of `valuesOf`. */
const columns = [
  'vehicleId',
  'remoteUserId',
  'messageId',
  'message',
  'messageStatus',
  'vehicleMessageId',
  'messageType',
  'createDatetime',
  'isFavorite',
  'relatedMessageId',
];

const valuesOf = (row: StoredMessage) => [
  row.vehicleId,
  row.remoteUserId,
  row.messageId,
  row.message,
  row.messageStatus,
  row.vehicleMessageId,
  row.messageType,
  row.createDatetime,
  row.isFavorite,
  row.relatedMessageId,
];

/** The parameters are the value, the id that finds the rows, and the vehicle. */
const updates: Partial<Record<MessagingDbUpdateType, string>> = {
  UPDATE_FAVORITE: 'SET isFavorite = ? WHERE messageId = ?',
  DELETE_MESSAGE: 'SET isDelete = ? WHERE messageId = ?',
  DELETE_UNSENT: 'SET isDelete = ? WHERE vehicleMessageId = ? AND messageId IS NULL',
  UPDATE_RECEIVE_STATUS: 'SET receiveDatetimeStatus = ? WHERE messageId = ?',
  UPDATE_OUTBOX_READ_STATUS: 'SET messageStatus = ? WHERE messageId = ?',
  UPDATE_INBOX_READ_STATUS: `SET messageStatus = ? WHERE messageId <= ? AND messageType = '${inbox}' AND isDelete = 0`,
  // The office's copy may be here already.
  UPDATE_MESSAGEID: `SET messageId = ?1,
    (messageStatus, isDelete) = (SELECT ifnull(max(messageStatus), '${received}'), ifnull(max(isDelete), 0)
      FROM messages WHERE messageId = ?1 AND vehicleId = ?3)
    WHERE vehicleMessageId = ?2 AND messageId IS NULL`,
  UPDATE_UNSENT_STATUS: 'SET messageStatus = ? WHERE vehicleMessageId = ? AND messageId IS NULL',
  UPDATE_REPLY_MESSAGE_ID: `SET relatedMessageId = ?, messageStatus = '${replied}' WHERE messageId = ?`,
};

/** The text messages of every vehicle that this device was linked to, and the favourites among them. */
export const messagingDbHelper = {
  async initMessagingDb(): Promise<DbHelper> {
    const db = new DbHelper('messaging.db', schema);
    try {
      const result = await db.initDb();
      logger.debug(MESSAGING, 'messagingDbHelper | initMessagingDb | messaging.db init success: ', result);
      return db;
    } catch (error) {
      logger.error(MESSAGING, 'messagingDbHelper | initMessagingDb | messaging.db init fail ', error);
      return Promise.reject();
    }
  },

  /** Resolves with nothing if the message cannot be stored. */
  async insertMessage(db: DbHelper, vehicleId: VehicleId, row: NewMessage): Promise<Message | undefined> {
    try {
      const stored = toStored(vehicleId, row);
      // Read before it is stored: a row that cannot be read would make every later list fail.
      const message = getMessage(stored);
      await insert(db, [stored]);
      return { ...message, id: stored.id };
    } catch (error) {
      return logInsertFailure(error);
    }
  },

  /** Stores those of the driver's messages that are missing in the database. */
  async insertMissing(db: DbHelper, vehicleId: VehicleId, rows: readonly NewMessage[]): Promise<void> {
    for (const row of rows) {
      if (!(await isStored(db, vehicleId, row))) await messagingDbHelper.insertMessage(db, vehicleId, row);
    }
  },

  /**
   * Notes which unsent messages are no longer in the queue. The office has answered them, but the app was ended before
   * it could store the answer: the next list will tell what became of them. `waiting` has the numbers of the others.
   */
  async markAnswered(db: DbHelper, vehicleId: VehicleId, waiting: readonly number[]): Promise<void> {
    await db.executeQuery(
      `UPDATE messages SET messageStatus = '${sent}' WHERE vehicleId = ? AND messageId IS NULL
         AND messageStatus = '${textBubbleStatusTypes.sending}'
         AND vehicleMessageId NOT IN (SELECT value FROM json_each(?))`,
      [vehicleId, JSON.stringify(waiting)],
    );
  },

  async updateMessageFields(
    db: DbHelper,
    vehicleId: VehicleId,
    messageId: number | null | undefined,
    kind: MessagingDbUpdateType,
    value: SqlParameter,
  ): Promise<Message[]> {
    const update = updates[kind];
    if (!update) throw new Error('updateType unknown');
    await db.executeQuery(`UPDATE messages ${update} AND vehicleId = ?3`, [value, messageId, vehicleId]);
    if (kind === messagingDbUpdateTypes.UPDATE_MESSAGEID) {
      // A list has brought the message before its answer came. Only the driver's own row has its pictures.
      const sql = 'DELETE FROM messages WHERE messageId = ? AND vehicleMessageId IS NOT ? AND vehicleId = ?';
      await db.executeQuery(sql, [value, messageId, vehicleId]);
    }
    return getSyncMessagesFromDb(db, vehicleId);
  },

  /** If `clean` is 1, the rows replace all messages up to the id `listedUpTo`. Newer and unsent messages stay. */
  async syncMessages(
    db: DbHelper,
    vehicleId: VehicleId,
    rows: readonly NewMessage[],
    clean: unknown,
    listedUpTo = Number.MAX_SAFE_INTEGER,
  ): Promise<Message[]> {
    try {
      return await db.inTransaction(async (batch) => {
        const merged = mergeList(rows, await readOwn(batch, vehicleId, rows));
        await deleteRows(batch, merged.arrived);
        if (clean === 1) {
          await deleteAllMessages(batch, vehicleId, newestIdOf(rows), listedUpTo, merged.settled);
          await markRefused(batch, merged.refused);
        }
        // The new rows are not read back: for thousands of them, that would take longer than writing them.
        const kept = await getSyncMessagesFromDb(batch, vehicleId);
        const favorites = await readFavorites(batch);
        const added = await insertAll(
          batch,
          merged.news.map((row) => toStored(vehicleId, row)),
        );
        for (const row of added) if (favorites.has(row.messageId)) row.favoriteMessageId = row.messageId;
        return getMessages(added).concat(kept).sort(newestFirst);
      });
    } catch (error) {
      logger.error(MESSAGING, 'messagingDbHelper | syncMessages ', error);
      return Promise.reject();
    }
  },

  async insertFavoriteMessage(db: DbHelper, vehicleId: VehicleId, messageId: number): Promise<void> {
    try {
      await db.insertRows('favorites', ['vehicleId', 'favoriteMessageId'], [vehicleId, messageId], true);
      logger.info(MESSAGING, 'insertMessagingDataDb | insert success: favorites');
    } catch (error) {
      logger.error(MESSAGING, 'insertMessagingDataDb | insert favorite error: ', error);
    }
  },

  async deleteFavoriteFromDb(db: DbHelper, vehicleId: VehicleId, messageId: number): Promise<void> {
    try {
      const sql = 'DELETE FROM favorites WHERE vehicleId = ? AND favoriteMessageId = ?';
      const { rowsAffected } = await db.executeQuery(sql, [vehicleId, messageId]);
      logger.info(MESSAGING, 'messagingDbHelper | deleteFavoriteFromDb ', rowsAffected);
    } catch (error) {
      logger.error(MESSAGING, 'messagingDbHelper | deleteFavoriteFromDb ', error);
    }
  },

  /** The addresses of all pictures that the driver has sent, from any vehicle. */
  async getPictures(db: DbHelper): Promise<string[]> {
    const result = await db.executeQuery(`SELECT message FROM messages WHERE messageType = '${outbox}'`);
    const bodies = getArrayForRows<StoredMessage>(result).map(({ message }) => parseBody(message));
    return bodies.flatMap(({ atch }) => Object.values(atch ?? {}).flat()).map(({ data }) => data);
  },

  isStored,
  getSyncMessagesFromDb,
  getMessages,
  getMessage,
};

/** Also true for a message that the driver has deleted. */
async function isStored(db: DbHelper, vehicleId: VehicleId, row: NewMessage): Promise<boolean> {
  const sql = 'SELECT id FROM messages WHERE vehicleId = ? AND (messageId = ? OR vehicleMessageId = ?)';
  const { rows } = await db.executeQuery(sql, [vehicleId, row.messageId, row.vehicleMessageId]);
  return rows.length > 0;
}

/** The vehicle's messages, newest first. */
async function getSyncMessagesFromDb(db: DbHelper, vehicleId: VehicleId): Promise<Message[]> {
  const result = await db.executeQuery(
    `SELECT id, ${columns.join(', ')},
       (SELECT favoriteMessageId FROM favorites WHERE favoriteMessageId = messageId) AS favoriteMessageId
     FROM messages WHERE vehicleId = ? AND isDelete = 0 ORDER BY createDatetime DESC, id DESC`,
    [vehicleId],
  );
  return getMessages(getArrayForRows<StoredMessage>(result));
}

function newestFirst(one: Message, other: Message): number {
  if (one.createDatetime === other.createDatetime) return other.id - one.id;
  return one.createDatetime < other.createDatetime ? 1 : -1;
}

function getMessages(rows: readonly StoredMessage[]): Message[] {
  return rows.map(getMessage);
}

/** Each field by name: spreading a row takes longer than reading it from the database. */
function getMessage(row: StoredMessage): Message {
  const { messageId, messageStatus: status, favoriteMessageId } = row;
  const isAccepted = messageId !== null;
  const shownStatus = isReadStatus(status) ? textBubbleStatusTypes.read : textBubbleStatusTypes.delivered;
  const isRefused = status === refused || status === notReceived;
  const unsentStatus = isRefused ? textBubbleStatusTypes.failed : textBubbleStatusTypes.sending;
  return {
    id: row.id,
    vehicleId: row.vehicleId,
    remoteUserId: row.remoteUserId,
    messageId,
    vehicleMessageId: row.vehicleMessageId,
    message: parseBody(row.message),
    messageStatus: isAccepted ? shownStatus : unsentStatus,
    messageType: row.messageType,
    createDatetime: row.createDatetime,
    isFavorite: favoriteMessageId === messageId && isAccepted ? 'true' : row.isFavorite,
    favoriteMessageId,
    relatedMessageId: (isAccepted && status === replied) || row.relatedMessageId,
  };
}

function parseBody(text: string): MessageBody {
  try {
    const body = JSON.parse(text);
    return body.atch ? { ...body, atch: JSON.parse(base64ToText(body.atch)) } : body;
  } catch (error) {
    throw new Error(`JSON parsing error - ${error} message - ${text}`);
  }
}

/** The id is set when the row is written. */
function toStored(vehicleId: VehicleId, row: NewMessage): StoredMessage {
  return {
    id: 0,
    vehicleId,
    remoteUserId: row.remoteUserId?.toString() ?? null,
    messageId: row.messageId ?? null,
    message: row.message,
    messageStatus: row.messageStatus ?? null,
    vehicleMessageId: row.vehicleMessageId ?? null,
    messageType: row.messageType,
    createDatetime: secondsSince2000ToDateTime(row.createDatetime),
    isFavorite: row.isFavorite ?? 'false',
    favoriteMessageId: null,
    relatedMessageId: row.relatedMessageId ?? null,
  };
}

/** Writes all rows or none, and sets their ids. */
async function insert(db: DbHelper, rows: readonly StoredMessage[]): Promise<void> {
  const values: SqlParameter[] = [];
  for (const row of rows) values.push(...valuesOf(row));
  const { insertId: lastId = 0 } = await db.insertRows('messages', columns, values);
  for (const [index, row] of rows.entries()) row.id = lastId - (rows.length - 1 - index);
}

/** Writes the rows, and gives those that could be stored. */
async function insertAll(db: DbHelper, rows: StoredMessage[]): Promise<StoredMessage[]> {
  try {
    await insert(db, rows);
  } catch {
    // A row that cannot be stored must not cost the driver the others.
    for (const row of rows) await insert(db, [row]).catch(logInsertFailure);
  }
  return rows.filter(({ id }) => id !== 0);
}

function logInsertFailure(error: unknown): undefined {
  logger.error(MESSAGING, 'insertMessagingDataDb | insert error: ', error);
}

async function readFavorites(db: DbHelper): Promise<Set<unknown>> {
  const rows = getArrayForRows(await db.executeQuery('SELECT favoriteMessageId FROM favorites'));
  return new Set(rows.map(({ favoriteMessageId }) => favoriteMessageId));
}

/** The rows that know more than a list can: the driver's own messages, and those that he has read or deleted. */
async function readOwn(
  db: DbHelper,
  vehicleId: VehicleId,
  rows: readonly NewMessage[],
): Promise<OwnMessage[]> {
  const unread = rows.filter(({ messageStatus }) => !isReadStatus(messageStatus));
  const oldest = unread.reduce((id, row) => Math.min(id, row.messageId ?? 0), Number.MAX_SAFE_INTEGER);
  const result = await db.executeQuery(
    `SELECT id, isDelete, ${columns.join(', ')} FROM messages WHERE vehicleId = ?
       AND (messageType = '${outbox}' OR isDelete = ${deleted} OR (messageStatus != '${received}' AND messageId >= ?))`,
    [vehicleId, oldest],
  );
  return getArrayForRows<OwnMessage>(result);
}

async function deleteRows(db: DbHelper, ids: readonly number[]): Promise<void> {
  for (const id of ids) await db.executeQuery('DELETE FROM messages WHERE id = ?', [id]);
}

async function markRefused(db: DbHelper, ids: readonly number[]): Promise<void> {
  const sql = `UPDATE messages SET messageStatus = '${notReceived}' WHERE id = ?`;
  for (const id of ids) await db.executeQuery(sql, [id]);
}

/**
 * Removes the messages that a new list replaces. The list may be older than it seems, so messages that are newer than
 * all in it are only hidden. They are shown again, with the driver's own pictures, when a later list has them.
 */
async function deleteAllMessages(
  db: DbHelper,
  vehicleId: VehicleId,
  newest: number,
  listedUpTo: number,
  settled: readonly number[],
): Promise<void> {
  try {
    await deleteRows(db, settled);
    await db.executeQuery(
      `DELETE FROM messages WHERE vehicleId = ? AND messageId <= ? AND isDelete != ${deleted}`,
      [vehicleId, newest],
    );
    await db.executeQuery(
      `UPDATE messages SET isDelete = ${missing} WHERE vehicleId = ? AND messageId > ? AND messageId <= ? AND isDelete = 0`,
      [vehicleId, newest, listedUpTo],
    );
  } catch (error) {
    logger.error(MESSAGING, 'messagingDbHelper | deleteAllMessages ', error);
  }
}
