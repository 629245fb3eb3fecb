import { DbHelper } from '@/core/database/DbHelper';
import { createWhereInClause, getArrayForRows, type SchemaDescription } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import type { SqlParameter, SqlResultSet } from '@/platform/storage/sql';
import { type MessagePriority, messagePriorities } from '../BffMessage';
import { bffTimes } from '../bffTimes';
import type { DriverId } from '../driverIdOf';
import type { HttpAction } from '../HttpResponse';

export const bffQueueDbUpgrades: SchemaDescription = {
  version: 7,
  upgrades: {
    to_v1: [
      'drop table if exists messageQueue',
      'create table if not exists messageQueue (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, priority int, requestBody varchar(1000), route varchar(20), type varchar(10), extraData varchar(100), httpAction varchar(10), userId int, timeStamp bigint)',
    ],
    to_v2: ['alter table messageQueue add column headers varchar(1000)'],
    to_v3: ['alter table messageQueue add column isOfStep int'],
    to_v4: [
      'alter table messageQueue add column sequence text',
      'alter table messageQueue add column dueAt bigint',
      'alter table messageQueue add column failingSince bigint',
      'alter table messageQueue add column vehicleId text',
      // Later answers of the same workflow must not overtake those that wait already.
      `update messageQueue
        set sequence = ifnull(json_extract(requestBody, '$.sessionId'), json_extract(requestBody, '$.action'))
        where type in ('SEND_QP_FEEDBACK', 'CLOSE_QP') and json_valid(requestBody)`,
      `update messageQueue set vehicleId = json_extract(extraData, '$.vehicleId')
        where type = 'AUTHENTICATE_VEHICLE' and json_valid(extraData)`,
    ],
    to_v5: [
      'alter table messageQueue add column series text',
      `update messageQueue set series = 'trips'
        where route like '%/v2/trips/%' or route like '%/v2/workflows/%'`,
    ],
    to_v6: [
      'alter table messageQueue add column requestId text',
      // Reports of activities had no id before this version. By this one `activityReports.ts` finds those that wait.
      `update messageQueue set requestId = json_extract(extraData, '$.id', '$.actionId', '$.startTime', '$.latitude')
        where type = 'INSERT_ACTIVITY' and json_valid(extraData)`,
    ],
    to_v7: ['alter table messageQueue add column account text'],
    to_latest_version: [
      'create table messageQueue (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, priority int, requestBody varchar(1000), route varchar(20), type varchar(10), extraData varchar(1000), httpAction varchar(10), userId int, timeStamp bigint, headers varchar(1000), isOfStep int, sequence text, dueAt bigint, failingSince bigint, vehicleId text, series text, requestId text, account text)',
    ],
  },
};

/** Milliseconds: 48 hours. */
export const maxTimeToKeepMessagesInTheQueue = 172_800_000;

/** Milliseconds: 90 days. A driver may come back from a long leave, and the app has told him that the rest is sent. */
export const maxTimeToWaitForDriver = 90 * 24 * 3_600_000;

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
  /** The driver's account. It stays the same when he gets another id, because his company has changed the platform. */
  account?: string | null;
  /** Milliseconds since 1970. */
  timeStamp: number;
  /** JSON text. */
  headers: string | null;
  /** 1 for a request that counts only together with the saved state of the step that wrote it. */
  isOfStep?: 1 | null;
  /** Rows of the same sequence go out in their order. */
  sequence?: string | null;
  /** Rows of the same series go out in their order too, but one that fails for long does not stop the others. */
  series?: string | null;
  /** The next try of a request that was set aside, in milliseconds since 1970. */
  dueAt?: number | null;
  /** When the backend first failed on the request, in milliseconds since 1970. */
  failingSince?: number | null;
  /** The vehicle that the driver had when the request was written. */
  vehicleId?: string | null;
  /** Lets the sender find the request again. */
  requestId?: string | null;
}

export async function initBffQueueDb(): Promise<DbHelper | undefined> {
  try {
    const db = new DbHelper('bffQueue.db', bffQueueDbUpgrades);
    const answer = await db.initDb();
    await createIndexes(db);
    logger.info(LogFeatures.COMMUNICATION, 'bffQueue.db | init successful: ', answer);
    return db;
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, 'bffQueue.db | init failed: ', error);
    return undefined;
  }
}

/** For the search for the next request, which would otherwise read all waiting ones with their pictures. */
const indexes = [
  'drop index if exists messageQueueOrder',
  'create index if not exists messageQueueDue on messageQueue (userId, priority, id, dueAt, type)',
  'create index if not exists messageQueueSequence on messageQueue (sequence, userId)',
  'create index if not exists messageQueueSeries on messageQueue (series, userId, dueAt)',
];

async function createIndexes(db: DbHelper): Promise<void> {
  // Without an index the queue is slower, and that is all.
  for (const sql of indexes) await db.executeQuery(sql).catch(() => undefined);
}

export function insertIntoMessageQueue(
  db: DbHelper,
  route: string,
  body: string | null,
  type: string,
  extraData: string | null,
  httpAction: HttpAction,
  userId: DriverId | undefined,
  priority: MessagePriority,
  headers?: string | null,
  {
    isOfStep,
    timeStamp = Date.now(),
    sequence,
    series,
    vehicleId,
    requestId,
    account,
  }: Partial<QueuedRequest> = {},
): Promise<SqlResultSet> {
  const shown = [route, type, outlineOf(extraData), userId, priority, headers, timeStamp];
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
    isOfStep,
    sequence,
    series,
    vehicleId,
    requestId,
    account,
  } satisfies Partial<Record<keyof QueuedRequest, SqlParameter>>;
  return db.insertRows('messageQueue', Object.keys(row), Object.values(row));
}

/** The requests that wait, oldest first. */
export function getMessagesFromQueue(
  db: DbHelper,
  limit?: number,
  priority?: MessagePriority,
  userId?: DriverId,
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
  let sql = 'select * from messageQueue';
  if (conditions.length > 0) sql += ` where ${conditions.join(' and ')}`;
  sql += ' order by id';
  if (Number.isInteger(limit)) {
    sql += ' limit ?';
    parameters.push(limit);
  }
  return db.executeQuery(sql, parameters);
}

/** Milliseconds for which a report that a sound backend fails on stops its series. */
const patienceOfSeries = 3_600_000;

/**
 * Those of the driver's requests that can go out now, oldest first. A request waits while an earlier one of its
 * `sequence` is set aside or has a lower priority.
 *
 * Within a `series` a request waits for an earlier one for an hour. After that the later ones pass whenever the
 * earlier one has just been tried again in vain. When the backend has failed on all of them, they still arrive in
 * order.
 */
export async function getDueMessages(
  db: DbHelper,
  limit: number,
  priority: MessagePriority,
  userId: DriverId,
): Promise<QueuedRequest[]> {
  const sql = `select * from messageQueue as row where priority = ?1 and userId = ?2 and ifnull(dueAt, 0) <= ?3
    and not exists (
      select id from messageQueue as earlier
      where earlier.sequence = row.sequence and earlier.userId = row.userId and earlier.id < row.id
        and (ifnull(earlier.dueAt, 0) > ?3 or earlier.priority < row.priority))
    and not exists (
      select id from messageQueue as earlier
      where earlier.series = row.series and earlier.userId = row.userId and earlier.id < row.id
        and earlier.dueAt > ?3 and (earlier.failingSince > ?5 or earlier.dueAt < ?6))
    order by id limit ?4`;
  const now = Date.now();
  // An earlier request whose next try is later than this has only just failed.
  const nextTryIsNear = now + bffTimes.nextTryOfFailed - bffTimes.nextTryAfter;
  const parameters = [priority, userId, now, limit, now - patienceOfSeries, nextTryIsNear];
  return getArrayForRows(await db.executeQuery(sql, parameters));
}

/** When the next of the driver's requests is due; `soon` for those that are due by now. Absent when none waits. */
export async function getNextDueTime(
  db: DbHelper,
  userId: DriverId,
  now: number,
  soon: number,
): Promise<number | undefined> {
  const sql = 'select min(iif(dueAt > ?, dueAt, ?)) as time from messageQueue where userId = ?';
  return Number((await db.executeQuery(sql, [now, soon, userId])).rows.item(0).time) || undefined;
}

/** For a request that is not stored: whether one of its sequence or its series waits in the queue. */
export async function isSequenceWaiting(
  db: DbHelper,
  { sequence, series, userId }: QueuedRequest,
): Promise<boolean> {
  const sql = 'select id from messageQueue where (sequence = ? or series = ?) and userId = ? limit 1';
  return (await db.executeQuery(sql, [sequence, series, userId])).rows.length > 0;
}

/** Whether the backend also fails on other requests of the same type. */
export async function isKindFailing(db: DbHelper, { id, type, userId }: QueuedRequest): Promise<boolean> {
  const sql =
    'select id from messageQueue where userId = ? and type = ? and id != ? and dueAt is not null limit 1';
  return (await db.executeQuery(sql, [userId, type, id])).rows.length > 0;
}

/** Notes since when the backend fails on the request. The request waits until `dueAt`; without that it stays due. */
export function setAside(
  db: DbHelper,
  id: number,
  failingSince: number,
  dueAt?: number | null,
): Promise<SqlResultSet> {
  const sql = 'update messageQueue set dueAt = ?, failingSince = ? where id = ?';
  return db.executeQuery(sql, [dueAt, failingSince, id]);
}

/** Sets aside all of the driver's requests that go to another address than this. */
export function setOthersAside(
  db: DbHelper,
  userId: DriverId,
  address: string,
  dueAt: number,
): Promise<SqlResultSet> {
  const sql = 'update messageQueue set dueAt = ? where userId = ? and instr(route, ?) != 1';
  return db.executeQuery(sql, [dueAt, userId, address]);
}

/** Gives another try to all of the driver's requests that are set aside. */
export function makeAllDue(db: DbHelper, userId: DriverId): Promise<SqlResultSet> {
  const now = Date.now();
  const sql = 'update messageQueue set dueAt = ? where userId = ? and dueAt > ?';
  return db.executeQuery(sql, [now, userId, now]);
}

/** Counts the driver's requests of this type, or of all types. */
export async function countMessagesInQueue(db: DbHelper, userId: DriverId, type?: string): Promise<number> {
  const result = await db.executeQuery(
    'select count(*) as count from messageQueue where userId = ? and type = ifnull(?, type)',
    [userId, type],
  );
  return Number(result.rows.item(0).count);
}

/** The contexts, as JSON, of the driver's requests of these types, the oldest first. Without a driver, of all. */
export async function getContextsInQueue(
  db: DbHelper,
  types: readonly string[],
  userId?: DriverId,
): Promise<string[]> {
  // Found by the index alone, which has no bodies.
  const sql = `select extraData from messageQueue where extraData is not null and id in (
      select id from messageQueue where userId = ifnull(?, userId) and ${createWhereInClause('type', types.length)})
    order by id`;
  const rows = getArrayForRows<{ extraData: string }>(await db.executeQuery(sql, [userId, ...types]));
  return rows.map(({ extraData }) => extraData);
}

/** Whether a request of the driver with one of these ids waits. */
export async function isInMessageQueue(
  db: DbHelper,
  userId: DriverId,
  requestIds: readonly string[],
): Promise<boolean> {
  const sql = `select id from messageQueue
    where userId = ? and ${createWhereInClause('requestId', requestIds.length)} limit 1`;
  return (await db.executeQuery(sql, [userId, ...requestIds])).rows.length > 0;
}

/** Gives the driver the requests that he has written under another id. */
export function takeOverOwnRequests(db: DbHelper, userId: DriverId, account: string): Promise<SqlResultSet> {
  const sql = 'update messageQueue set userId = ?1 where account = ?2 and userId != ?1';
  return db.executeQuery(sql, [userId, account]);
}

/** Deletes other drivers' requests that are older than `maxAge`, in milliseconds. */
export function deleteMessagesOfPreviousUsers(
  db: DbHelper,
  userId: DriverId,
  maxAge: number,
): Promise<SqlResultSet> {
  const sql = 'DELETE FROM messageQueue WHERE (userId != ?) AND (timeStamp < ?)';
  return db.executeQuery(sql, [userId, Date.now() - maxAge]);
}

/** Deletes the requests of steps that the app had not saved when it ended. */
export function deleteRequestsOfUnsavedSteps(db: DbHelper, lastSavedId: number): Promise<SqlResultSet> {
  return db.executeQuery('DELETE FROM messageQueue WHERE id > ? AND isOfStep = 1', [lastSavedId]);
}

/** Lets the request count from now on, whatever the saved state says. */
export function detachFromStep(db: DbHelper, id: number): Promise<SqlResultSet> {
  return db.executeQuery('UPDATE messageQueue SET isOfStep = NULL WHERE id = ?', [id]);
}

export function detachAllFromSteps(db: DbHelper): Promise<SqlResultSet> {
  return db.executeQuery('UPDATE messageQueue SET isOfStep = NULL WHERE isOfStep = 1');
}

export function deleteFromQueue(db: DbHelper, ids: readonly number[]): Promise<SqlResultSet> {
  return db.executeQuery(`DELETE FROM messageQueue where ${createWhereInClause('id', ids.length)}`, ids);
}

/** Moves a row that can never be sent into a table of its own, for an inspection. */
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
