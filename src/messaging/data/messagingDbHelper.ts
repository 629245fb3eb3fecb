import { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows, type SchemaDescription } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { secondsSince2000ToDateTime } from '@/core/utils/dateTimeUtils';
import { base64ToText } from '@/platform/files/base64';
import type { SqlParameter } from '@/platform/storage/sql';
import { type Message, type MessageBody, newestIdOf } from '../state/Message';
import {
  type MessagingDbUpdateType,
  messageStatusType,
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
const { received, read, replied, treated, inbox, outbox } = messageStatusType;

/** What `isDelete` says of a message that is not shown: the driver has deleted it, or the last list lacks it. */
const [deleted, missing] = [1, 2];

const schema: SchemaDescription = {
  version: 1,
  upgrades: {
    to_latest_version: [
      // Ids of messages are numbers: all up to one of them are marked as read at once.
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

/** What is written of a message, in the order of `valuesOf`. */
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

/** Each takes the value, the id that finds the rows, and the vehicle. */
const updates: Partial<Record<MessagingDbUpdateType, string>> = {
  UPDATE_FAVORITE: 'SET isFavorite = ? WHERE messageId = ?',
  DELETE_MESSAGE: 'SET isDelete = ? WHERE messageId = ?',
  DELETE_UNSENT: 'SET isDelete = ? WHERE vehicleMessageId = ? AND messageId IS NULL',
  UPDATE_RECEIVE_STATUS: 'SET receiveDatetimeStatus = ? WHERE messageId = ?',
  UPDATE_OUTBOX_READ_STATUS: 'SET messageStatus = ? WHERE messageId = ?',
  UPDATE_INBOX_READ_STATUS: `SET messageStatus = ? WHERE messageId <= ? AND messageType = '${inbox}' AND isDelete = 0`,
  UPDATE_MESSAGEID: `SET messageId = ?, messageStatus = '${received}' WHERE vehicleMessageId = ? AND messageId IS NULL`,
  UPDATE_UNSENT_STATUS: 'SET messageStatus = ? WHERE vehicleMessageId = ? AND messageId IS NULL',
  UPDATE_REPLY_MESSAGE_ID: `SET relatedMessageId = ?, messageStatus = '${replied}' WHERE messageId = ?`,
};

/** The text messages of every vehicle that the device has been linked to, and which of them are favourites. */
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

  /** Gives nothing when the message cannot be kept. */
  async insertMessage(db: DbHelper, vehicleId: VehicleId, row: NewMessage): Promise<Message | undefined> {
    try {
      const stored = toStored(vehicleId, row);
      // Read first: a row that cannot be read would make every later list fail.
      const message = getMessage(stored);
      await insert(db, [stored]);
      return { ...message, id: stored.id };
    } catch (error) {
      return logInsertFailure(error);
    }
  },

  /** Adds those of the driver's own messages that the database does not hold. */
  async insertMissing(db: DbHelper, vehicleId: VehicleId, rows: readonly NewMessage[]): Promise<void> {
    for (const row of rows) {
      if (!(await isStored(db, vehicleId, row))) await messagingDbHelper.insertMessage(db, vehicleId, row);
    }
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
    await db.executeQuery(`UPDATE messages ${update} AND vehicleId = ?`, [value, messageId, vehicleId]);
    return getSyncMessagesFromDb(db, vehicleId);
  },

  /**
   * With a `clean` of 1 the rows take the place of all messages up to the one with the id `listedUpTo`. Newer ones
   * stay, and so does what is still unsent.
   */
  async syncMessages(
    db: DbHelper,
    vehicleId: VehicleId,
    rows: readonly NewMessage[],
    clean: unknown,
    listedUpTo = Number.MAX_SAFE_INTEGER,
  ): Promise<Message[]> {
    try {
      return await db.inTransaction(async (batch) => {
        const { news, arrived, settled } = mergeList(rows, await readOwn(batch, vehicleId, rows));
        await deleteRows(batch, arrived);
        if (clean === 1) await deleteAllMessages(batch, vehicleId, newestIdOf(rows), listedUpTo, settled);
        // Reading thousands of new rows back would take longer than writing them.
        const kept = await getSyncMessagesFromDb(batch, vehicleId);
        const favorites = await readFavorites(batch);
        const added = await insertAll(
          batch,
          news.map((row) => toStored(vehicleId, row)),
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

  /** The addresses of the pictures that the driver has sent, from whichever vehicle. */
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

/** Also when the driver has deleted it. */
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

/** Field by field: spreading a row of the database takes longer than reading it. */
function getMessage(row: StoredMessage): Message {
  const { messageId, messageStatus: status, favoriteMessageId } = row;
  const isAccepted = messageId !== null;
  const isRead = status === read || status === replied || status === treated;
  const shownStatus = isRead ? textBubbleStatusTypes.read : textBubbleStatusTypes.delivered;
  const isRefused = status === messageStatusType.error;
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

/** The row has no id yet. */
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

/** Writes all or none, and gives each its id. */
async function insert(db: DbHelper, rows: readonly StoredMessage[]): Promise<void> {
  const values: SqlParameter[] = [];
  for (const row of rows) values.push(...valuesOf(row));
  const { insertId: lastId = 0 } = await db.insertRows('messages', columns, values);
  for (const [index, row] of rows.entries()) row.id = lastId - (rows.length - 1 - index);
}

/** Gives the rows that were written. */
async function insertAll(db: DbHelper, rows: StoredMessage[]): Promise<StoredMessage[]> {
  try {
    await insert(db, rows);
  } catch {
    // A row that cannot be kept must not cost the driver the others.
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

/** What the phone holds that a list cannot know: the driver's own messages, and what he has read or deleted since. */
async function readOwn(
  db: DbHelper,
  vehicleId: VehicleId,
  rows: readonly NewMessage[],
): Promise<OwnMessage[]> {
  const unread = rows.filter(({ messageStatus }) => messageStatus === received);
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

/**
 * Makes room for a list. What it lacks is gone, but a list may be older than it seems: a message that is newer than all
 * in it is only put out of sight, and is there again, with the driver's own pictures, when a later list has it.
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
