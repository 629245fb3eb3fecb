import { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows, type SchemaDescription } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { secondsSince2000ToDateTime } from '@/core/utils/dateTimeUtils';
import { base64ToText } from '@/platform/files/base64';
import type { SqlParameter } from '@/platform/storage/sql';
import type { Message, MessageBody } from '../state/Message';
import {
  type MessagingDbUpdateType,
  messageStatusType,
  textBubbleStatusTypes,
} from '../state/messageConstants';
import type { NewMessage } from './messagePackets';

type VehicleId = Message['vehicleId'];

export interface StoredMessage extends Omit<Message, 'message' | 'messageStatus'> {
  message: string;
  messageStatus: string | null;
}

const { MESSAGING } = LogFeatures;
const { received, read, replied, treated, inbox } = messageStatusType;

const schema: SchemaDescription = {
  version: 1,
  upgrades: {
    to_latest_version: [
      // Ids of messages are numbers: all up to one of them are marked as read at once.
      `CREATE TABLE messages (
        id INTEGER PRIMARY KEY AUTOINCREMENT, vehicleId INTEGER NOT NULL, remoteUserId TEXT, messageId INTEGER,
        message TEXT NOT NULL, messageStatus TEXT, vehicleMessageId INTEGER, messageType TEXT NOT NULL,
        createDatetime TEXT NOT NULL, isFavorite TEXT NOT NULL, isDelete INTEGER NOT NULL,
        relatedMessageId INTEGER, receiveDatetimeStatus TEXT)`,
      `CREATE TABLE favorites (
        vehicleId INTEGER NOT NULL, favoriteMessageId INTEGER NOT NULL,
        PRIMARY KEY (favoriteMessageId, vehicleId))`,
    ],
  },
};

/** Each takes the value, the id that finds the rows, and the vehicle. */
const updates: Partial<Record<MessagingDbUpdateType, string>> = {
  UPDATE_FAVORITE: 'SET isFavorite = ? WHERE messageId = ?',
  DELETE_MESSAGE: 'SET isDelete = ? WHERE messageId = ?',
  UPDATE_RECEIVE_STATUS: 'SET receiveDatetimeStatus = ? WHERE messageId = ?',
  UPDATE_OUTBOX_READ_STATUS: 'SET messageStatus = ? WHERE messageId = ?',
  UPDATE_INBOX_READ_STATUS: `SET messageStatus = ? WHERE messageId <= ? AND messageType = '${inbox}'`,
  UPDATE_MESSAGEID: `SET messageId = ?, messageStatus = '${received}' WHERE vehicleMessageId = ? AND messageId IS NULL`,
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
      const columns = toColumns(vehicleId, row);
      // Read first: a row that cannot be read would make every later list fail.
      const message = getMessage({ ...columns, id: 0 });
      const { insertId = 0 } = await db.insertRows('messages', Object.keys(columns), Object.values(columns));
      return { ...message, id: insertId };
    } catch (error) {
      logger.error(MESSAGING, 'insertMessagingDataDb | insert error: ', error);
      return undefined;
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

  /** With a `clean` of 1 the rows take the place of all that the backend knows; what is still unsent stays. */
  async syncMessages(
    db: DbHelper,
    vehicleId: VehicleId,
    rows: readonly NewMessage[],
    clean: unknown,
  ): Promise<Message[]> {
    try {
      await db.inTransaction(async (batch) => {
        if (clean === 1) await deleteAllMessages(batch, vehicleId);
        await insertAll(batch, vehicleId, rows);
      });
      return await getSyncMessagesFromDb(db, vehicleId);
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

  getSyncMessagesFromDb,
  getMessages,
  getMessage,
};

/** The vehicle's messages, newest first. */
async function getSyncMessagesFromDb(db: DbHelper, vehicleId: VehicleId): Promise<Message[]> {
  const result = await db.executeQuery(
    `SELECT id, vehicleId, remoteUserId, messageId, message, messageStatus, vehicleMessageId, messageType,
       createDatetime, isFavorite, relatedMessageId,
       (SELECT favoriteMessageId FROM favorites WHERE favoriteMessageId = messageId) AS favoriteMessageId
     FROM messages WHERE vehicleId = ? AND isDelete = 0 ORDER BY createDatetime DESC, id DESC`,
    [vehicleId],
  );
  return getMessages(getArrayForRows<StoredMessage>(result));
}

function getMessages(rows: readonly StoredMessage[]): Message[] {
  return rows.map(getMessage);
}

function getMessage(row: StoredMessage): Message {
  const message = parseBody(row.message);
  const { messageId, messageStatus: status, favoriteMessageId } = row;
  if (messageId === null) return { ...row, message, messageStatus: textBubbleStatusTypes.sending };
  const isRead = status === read || status === replied || status === treated;
  return {
    ...row,
    message,
    messageStatus: isRead ? textBubbleStatusTypes.read : textBubbleStatusTypes.delivered,
    relatedMessageId: status === replied || row.relatedMessageId,
    isFavorite: favoriteMessageId === messageId ? 'true' : row.isFavorite,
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

function toColumns(vehicleId: VehicleId, row: NewMessage) {
  return {
    vehicleId,
    remoteUserId: row.remoteUserId?.toString() ?? null,
    messageId: row.messageId ?? null,
    message: row.message,
    messageStatus: row.messageStatus ?? null,
    vehicleMessageId: row.vehicleMessageId ?? null,
    messageType: row.messageType,
    createDatetime: secondsSince2000ToDateTime(row.createDatetime),
    isFavorite: row.isFavorite ?? 'false',
    isDelete: false,
    relatedMessageId: row.relatedMessageId ?? null,
  };
}

async function deleteAllMessages(db: DbHelper, vehicleId: VehicleId): Promise<void> {
  try {
    await db.executeQuery('DELETE FROM messages WHERE vehicleId = ? AND messageId IS NOT NULL', [vehicleId]);
  } catch (error) {
    logger.error(MESSAGING, 'messagingDbHelper | deleteAllMessages ', error);
  }
}

async function insertAll(db: DbHelper, vehicleId: VehicleId, rows: readonly NewMessage[]): Promise<void> {
  try {
    const all = rows.map((row) => toColumns(vehicleId, row));
    if (all[0]) await db.insertRows('messages', Object.keys(all[0]), all.flatMap(Object.values));
  } catch {
    // One that cannot be kept must not cost the driver the others.
    for (const row of rows) await messagingDbHelper.insertMessage(db, vehicleId, row);
  }
}
