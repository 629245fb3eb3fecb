import { DbHelper } from '@/core/database/DbHelper';
import { createWhereInClause, getArrayForRows, type SchemaDescription } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { shortenText } from '@/core/logging/maskSecrets';
import type { SqlParameter, SqlResultSet } from '@/platform/storage/sql';
import { type BffMessage, type MessagePriority, messagePriorities } from '../BffMessage';
import type { DriverId } from '../driverIdOf';
import type { HttpAction } from '../HttpResponse';

export const bffQueueDbUpgrades: SchemaDescription = {
  version: 3,
  upgrades: {
    to_v1: [
      'drop table if exists messageQueue',
      'create table if not exists messageQueue (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, priority int, requestBody varchar(1000), route varchar(20), type varchar(10), extraData varchar(100), httpAction varchar(10), userId int, timeStamp bigint)',
    ],
    to_v2: ['alter table messageQueue add column headers varchar(1000)'],
    to_v3: ['alter table messageQueue add column isOfStep int'],
    to_latest_version: [
      'create table messageQueue (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, priority int, requestBody varchar(1000), route varchar(20), type varchar(10), extraData varchar(1000), httpAction varchar(10), userId int, timeStamp bigint, headers varchar(1000), isOfStep int)',
    ],
  },
};

/** Milliseconds: 48 hours. */
export const maxTimeToKeepMessagesInTheQueue = 172_800_000;

/** A request that waits to be sent, as its row in the queue holds it. */
export interface QueuedRequest {
  id: number;
  priority: MessagePriority;
  requestBody: string | null;
  /** The whole address that the request had when it was written. */
  route: string;
  type: string;
  /** JSON text. */
  extraData: string | null;
  httpAction: HttpAction;
  userId: DriverId;
  /** Milliseconds since 1970. */
  timeStamp: number;
  /** JSON text. */
  headers: string | null;
  /** 1 when it counts only together with the saved state of the step that wrote it. */
  isOfStep?: 1 | null;
}

export async function initBffQueueDb(): Promise<DbHelper | undefined> {
  try {
    const db = new DbHelper('bffQueue.db', bffQueueDbUpgrades);
    const answer = await db.initDb();
    await createSendingOrder(db);
    logger.info(LogFeatures.COMMUNICATION, 'bffQueue.db | init successful: ', answer);
    return db;
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, 'bffQueue.db | init failed: ', error);
    return undefined;
  }
}

/** Without this index every search for the next request would read all that wait, with their pictures. */
async function createSendingOrder(db: DbHelper): Promise<void> {
  const sql = 'create index if not exists messageQueueOrder on messageQueue (priority, userId)';
  await db.executeQuery(sql).catch(() => undefined);
}

export function insertIntoMessageQueue(
  db: DbHelper,
  route: string,
  body: string | undefined,
  type: string,
  extraData: string | undefined,
  httpAction: HttpAction,
  userId: DriverId | undefined,
  priority: MessagePriority,
  headers?: string,
  isOfStep = false,
  timeStamp = Date.now(),
): Promise<SqlResultSet> {
  const shown = [route, body, type, extraData, userId, priority, headers, timeStamp].map((part) =>
    typeof part === 'string' ? shortenText(part) : part,
  );
  logger.info(
    LogFeatures.COMMUNICATION,
    'bffQueueDbHelper:insertIntoPostQueue() postdata: ',
    shown.join(', '),
  );
  const row = {
    priority,
    requestBody: body,
    route,
    type,
    extraData,
    httpAction,
    userId,
    timeStamp,
    headers,
    isOfStep: isOfStep ? 1 : undefined,
  } satisfies Record<Exclude<keyof QueuedRequest, 'id'>, SqlParameter>;
  return db.insertRows('messageQueue', Object.keys(row), Object.values(row));
}

/**
 * The requests that wait, oldest first. With an address only those that go there, with `after` only those with a higher
 * id.
 */
export function getMessagesFromQueue(
  db: DbHelper,
  limit?: number,
  priority?: MessagePriority,
  userId?: DriverId,
  address?: string,
  after?: number,
): Promise<SqlResultSet> {
  const conditions: string[] = [];
  const parameters: SqlParameter[] = [];
  if (priority !== undefined && Object.values(messagePriorities).includes(priority)) {
    conditions.push('priority = ?');
    parameters.push(priority);
  }
  if (userId !== undefined) {
    conditions.push('userId = ?');
    parameters.push(userId);
  }
  if (address !== undefined) {
    conditions.push('instr(route, ?) = 1');
    parameters.push(address);
  }
  if (after !== undefined) {
    conditions.push('id > ?');
    parameters.push(after);
  }
  let sql = 'select * from messageQueue';
  if (conditions.length > 0) sql += ` where ${conditions.join(' and ')}`;
  sql += ' order by id';
  if (Number.isInteger(limit)) {
    sql += ' limit ?';
    parameters.push(limit);
  }
  return db.executeQuery(sql, parameters);
}

/** Those of all types when none is given. */
export async function countMessagesInQueue(db: DbHelper, userId: DriverId, type?: string): Promise<number> {
  const result = await db.executeQuery(
    'select count(*) as count from messageQueue where userId = ? and type = ifnull(?, type)',
    [userId, type],
  );
  return Number(result.rows.item(0).count);
}

/** The contexts, as JSON, of the requests of these types, the oldest first. */
export async function getContextsInQueue(
  db: DbHelper,
  userId: DriverId,
  types: readonly string[],
): Promise<string[]> {
  const sql = `select extraData from messageQueue
    where userId = ? and extraData is not null and ${createWhereInClause('type', types.length)} order by id`;
  const rows = getArrayForRows<{ extraData: string }>(await db.executeQuery(sql, [userId, ...types]));
  return rows.map(({ extraData }) => extraData);
}

/** Whether a request with the same body and the same context waits there. */
export async function isInMessageQueue(
  db: DbHelper,
  userId: DriverId,
  { priority, messageType, body, extraData }: BffMessage,
): Promise<boolean> {
  const sql = `select id from messageQueue where priority = ? and userId = ? and type = ?
    and requestBody is ? and extraData is ? limit 1`;
  const context = extraData === undefined ? undefined : JSON.stringify(extraData);
  const { rows } = await db.executeQuery(sql, [priority, userId, messageType, body, context]);
  return rows.length > 0;
}

export function deleteMessagesOfPreviousUsers(db: DbHelper, userId: DriverId): Promise<SqlResultSet> {
  const sql = 'DELETE FROM messageQueue WHERE (userId != ?) AND (timeStamp < ?)';
  return db.executeQuery(sql, [userId, Date.now() - maxTimeToKeepMessagesInTheQueue]);
}

/** The app was ended before it had saved the step that wrote them. */
export function deleteRequestsOfUnsavedSteps(db: DbHelper, lastSavedId: number): Promise<SqlResultSet> {
  return db.executeQuery('DELETE FROM messageQueue WHERE id > ? AND isOfStep = 1', [lastSavedId]);
}

/** The request counts from now on, whatever the saved state says. */
export function detachFromStep(db: DbHelper, id: number): Promise<SqlResultSet> {
  return db.executeQuery('UPDATE messageQueue SET isOfStep = NULL WHERE id = ?', [id]);
}

export function detachAllFromSteps(db: DbHelper): Promise<SqlResultSet> {
  return db.executeQuery('UPDATE messageQueue SET isOfStep = NULL WHERE isOfStep = 1');
}

export function deleteFromQueue(db: DbHelper, ids: readonly number[]): Promise<SqlResultSet> {
  return db.executeQuery(`DELETE FROM messageQueue where ${createWhereInClause('id', ids.length)}`, ids);
}

/** Takes a row that can never be sent out of the queue and keeps it to look into. */
export function setAsideUnreadable(db: DbHelper, row: QueuedRequest): Promise<void> {
  return new Promise((resolve, reject) => {
    db.executeSqlBatch(
      [
        'create table if not exists unreadableMessages (id int, message text)',
        ['insert into unreadableMessages (id, message) values (?, ?)', [row.id, JSON.stringify(row)]],
        ['delete from messageQueue where id = ?', [row.id]],
      ],
      resolve,
      reject,
    );
  });
}
