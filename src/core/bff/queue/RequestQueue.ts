import type { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppStore } from '@/core/store/storeTypes';
import { takeTurns } from '@/core/utils/promises';
import { type BffMessage, type MessagePriority, messagePriorities } from '../BffMessage';
import { bffTimes } from '../bffTimes';
import { type DriverId, isSameDriver } from '../driverIdOf';
import { bffActions } from '../state/bffActions';
import {
  countMessagesInQueue,
  deleteFromQueue,
  deleteRequestsOfUnsavedSteps,
  detachAllFromSteps,
  getContextsInQueue,
  getDueMessages,
  getMessagesFromQueue,
  getNextDueTime,
  initBffQueueDb,
  insertIntoMessageQueue,
  isInMessageQueue,
  isKindFailing,
  isSequenceWaiting,
  type QueuedRequest,
  setAside,
  setAsideUnreadable,
  takeOverOwnRequests,
} from './bffQueueDbHelper';

const messagesToSendInBatch = 2;
const highestFirst = Object.values(messagePriorities).sort((one, other) => other - one);

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.COMMUNICATION, ...parts);
const logError = (...parts: unknown[]) => logger.error(LogFeatures.COMMUNICATION, ...parts);

/**
 * The requests that must not be lost, as rows of a database. When the disk is full, new ones are held in memory, where
 * they last until the app ends.
 */
export class RequestQueue {
  private db?: Promise<DbHelper>;
  /** Requests that the disk had no room for, with ids below 0. */
  private held: QueuedRequest[] = [];
  /** The held row that is just being sent: if it were stored as well, it would go out twice. */
  private heldUnderWay?: QueuedRequest;
  /** Rows that the backend has answered, but that could not be deleted from the disk. */
  private readonly answeredIds = new Set<number>();
  private readonly inTurn = takeTurns();
  private nextStoring?: ReturnType<typeof setTimeout>;

  constructor(private readonly getStore: () => AppStore | undefined) {}

  /** Tries again after a failure: a disk that was full at the start of the app may have room by now. */
  open(): Promise<DbHelper> {
    this.db ??= initBffQueueDb().then(async (db) => {
      if (!db) {
        this.db = undefined;
        throw new Error('The queue database cannot be opened');
      }
      await dropUnsavedSteps(db, this.getStore());
      return db;
    });
    return this.db;
  }

  /** Resolves with the id of the new row. */
  async insert(row: QueuedRequest): Promise<number> {
    const { route, requestBody, type, extraData, httpAction, userId, priority, headers } = row;
    const result = await insertIntoMessageQueue(
      await this.open(),
      route,
      requestBody,
      type,
      extraData,
      httpAction,
      userId,
      priority,
      headers,
      row,
    );
    return result.insertId ?? 0;
  }

  hold(row: QueuedRequest): void {
    logError(`BFFClient | sendMessage | message of type ${row.type} waits in memory only`);
    this.held.push({ ...row, id: Math.min(0, ...this.held.map(({ id }) => id)) - 1 });
    this.planStoring();
  }

  /** Stores what the disk may have room for by now. Resolves with whether no request of any driver is left in memory. */
  storeHeld(): Promise<boolean> {
    return this.inTurn(async () => {
      /** Drivers whose later requests have to wait for an earlier one. */
      const waiting = new Set<string>();
      for (const row of this.held) {
        const driver = String(row.userId);
        if (waiting.has(driver)) continue;
        const isStored = row !== this.heldUnderWay && (await this.insert(row).catch(() => undefined));
        if (isStored) this.held = this.held.filter((other) => other !== row);
        else waiting.add(driver);
      }
      return this.held.length === 0;
    });
  }

  /** No drain does it for a driver who has signed out. */
  private planStoring(): void {
    clearTimeout(this.nextStoring);
    this.nextStoring = setTimeout(async () => {
      if (!(await this.storeHeld())) this.planStoring();
    }, bffTimes.nextTryAfter);
  }

  /** For the end of a drain. */
  noteNothingUnderWay(): void {
    this.heldUnderWay = undefined;
  }

  /** For tests, in which the next run of the app shares the process. */
  forgetHeld(): void {
    clearTimeout(this.nextStoring);
    this.held = [];
  }

  /** Whether an earlier report that this one builds on waits. */
  async isBehindOthers(row: QueuedRequest): Promise<boolean> {
    return Boolean(row.sequence) && isSequenceWaiting(await this.open(), row);
  }

  /** Whether the backend also fails on other requests of the same type. */
  async isKindFailing(row: QueuedRequest): Promise<boolean> {
    return row.id > 0 && isKindFailing(await this.open(), row);
  }

  /**
   * The requests that go out next: the most urgent first, and of these the oldest. Requests that are held in memory
   * came when the disk was full, so they are later than the stored ones.
   */
  async getDue(driver: DriverId): Promise<QueuedRequest[]> {
    this.noteNothingUnderWay();
    const held = (await this.storeHeld()) ? undefined : await this.getDueHeld(driver);
    try {
      const stored = await this.getDueStored(driver, held?.priority);
      if (stored.length > 0 || !held) return stored;
    } catch (error) {
      if (!held) throw error;
      logError('BFFClient | sendQueueBatch | what is stored has to wait: ', error);
    }
    this.heldUnderWay = held;
    return [held];
  }

  private async getDueStored(
    driver: DriverId,
    lowest: MessagePriority = messagePriorities.low,
  ): Promise<QueuedRequest[]> {
    const db = await this.open();
    if (this.answeredIds.size > 0) await deleteFromQueue(db, [...this.answeredIds]);
    this.answeredIds.clear();
    for (const priority of highestFirst.filter((priority) => priority >= lowest)) {
      logInfo('BFFClient | sendQueueBatch | getting messages with priority: ', priority);
      const rows = await getDueMessages(db, messagesToSendInBatch, priority, driver);
      if (rows.length > 0) return rows;
    }
    return [];
  }

  private async getDueHeld(driver: DriverId): Promise<QueuedRequest | undefined> {
    const waiting = new Set<string>();
    const urgentFirst = this.heldOf(driver).sort((one, other) => other.priority - one.priority);
    for (const row of urgentFirst) {
      const orders = [row.sequence, row.series].filter((order) => typeof order === 'string');
      const isNext = (row.dueAt ?? 0) <= Date.now() && !orders.some((order) => waiting.has(order));
      if (isNext && !(await this.isBehindOthers(row).catch(() => false))) return row;
      for (const order of orders) waiting.add(order);
    }
    return undefined;
  }

  /**
   * When the next request may be due, in milliseconds since 1970. Absent when none waits. `now`: before the last look
   * for due requests, since one can have become due after it.
   */
  async getNextDueTime(driver: DriverId, now: number): Promise<number | undefined> {
    // A request that is due but was not among the next ones waits for an earlier request.
    const soon = now + bffTimes.nextTryAfter;
    const times = this.heldOf(driver).map(({ dueAt }) => (dueAt && dueAt > now ? dueAt : soon));
    const ofRows = await getNextDueTime(await this.open(), driver, now, soon);
    if (ofRows) times.push(ofRows);
    return times.length > 0 ? Math.min(...times) : undefined;
  }

  /** A driver whose id has changed goes on with what he has written before. */
  async takeOverOwn(driver: DriverId, account: string): Promise<void> {
    for (const row of this.held) if (row.account === account) row.userId = driver;
    await takeOverOwnRequests(await this.open(), driver, account);
  }

  holdsAnyOf(driver: DriverId | undefined): boolean {
    return this.heldOf(driver).length > 0;
  }

  /** How many requests wait for the driver, of this type or of all. */
  count(driver: DriverId, type?: string): Promise<number> {
    return this.look(async (db) => {
      const held = this.heldOf(driver).filter((row) => type === undefined || row.type === type);
      return held.length + (db ? await countMessagesInQueue(db, driver, type) : 0);
    });
  }

  /** The contexts, as JSON, of the driver's requests of these types, the oldest first. Without a driver, of all. */
  getContexts(types: readonly string[], driver?: DriverId): Promise<string[]> {
    return this.look(async (db) => {
      const held = this.heldOf(driver).filter(({ type }) => types.includes(type));
      const stored = db ? await getContextsInQueue(db, types, driver) : [];
      return [...stored, ...held.flatMap(({ extraData }) => extraData ?? [])];
    });
  }

  hasAnyOf(driver: DriverId, requestIds: readonly string[]): Promise<boolean> {
    return this.look(async (db) => {
      const isHeld = this.heldOf(driver).some(({ requestId }) => requestIds.some((id) => id === requestId));
      return isHeld || (db !== undefined && (await isInMessageQueue(db, driver, requestIds)));
    });
  }

  /** All that wait for the driver, the oldest first. Without a driver, those of all. */
  getAll(driver?: DriverId): Promise<QueuedRequest[]> {
    return this.look(async (db) => {
      const stored = db && (await getMessagesFromQueue(db, undefined, undefined, driver));
      return [...getArrayForRows<QueuedRequest>(stored), ...this.heldOf(driver)];
    });
  }

  /**
   * Whoever asks what waits gets it from the disk and from memory: from memory alone when the database cannot be opened.
   * In turn, so that a request is not missed or seen twice while it is being stored.
   */
  private look<Answer>(ask: (db: DbHelper | undefined) => Promise<Answer>): Promise<Answer> {
    return this.inTurn(async () => ask(await this.open().catch(() => undefined)));
  }

  /**
   * Notes for how long the backend has been failing on the row, in milliseconds. With `dueAt` the other rows pass this
   * one until then.
   */
  async setAside(row: QueuedRequest, failingFor: number, dueAt?: number | null): Promise<void> {
    const failingSince = Date.now() - failingFor;
    if (row.id < 0) Object.assign(row, { failingSince, dueAt });
    else await setAside(await this.open(), row.id, failingSince, dueAt);
  }

  /**
   * Deleted at once, and not with the rest of the batch: if the app were closed in between, the backend would get it
   * twice.
   */
  async delete({ id }: QueuedRequest): Promise<void> {
    this.held = this.held.filter((row) => row.id !== id);
    if (id < 0) return;
    logInfo('BFFClient | sendQueueBatch | Begin deleting messages from queue');
    this.answeredIds.add(id);
    try {
      const { rowsAffected } = await deleteFromQueue(await this.open(), [id]);
      logInfo('BFFClient | sendQueueBatch | Rows deleted from queue: ', rowsAffected);
    } catch (error) {
      logError('BFFClient | sendQueueBatch | Deleting messages from queue failed | error: ', error);
      throw error;
    }
    this.answeredIds.delete(id);
  }

  /** Removes a request that can never be sent from the queue, and keeps it apart for an inspection. */
  async takeOut(row: QueuedRequest): Promise<void> {
    logError(
      `BFFClient | sendQueueBatch | queued message ${row.id} (${row.type}) cannot be sent and is kept aside: `,
      `${row.httpAction} ${row.route}`,
    );
    this.held = this.held.filter(({ id }) => id !== row.id);
    await setAsideUnreadable(await this.open(), row).catch((error) => {
      // A full disk may have room for the request later.
      logError('BFFClient | sendQueueBatch | no room to keep it: ', error);
      return this.setAside(row, 0, Date.now() + bffTimes.nextTryOfFailed);
    });
  }

  private heldOf(driver: DriverId | undefined): QueuedRequest[] {
    return this.held.filter(({ userId }) => driver === undefined || isSameDriver(userId, driver));
  }
}

/** A message as a row, which has no id until it is written. */
export function rowOf(message: BffMessage, userId: DriverId, account?: string): QueuedRequest {
  const { priority, body, route, messageType, extraData, httpAction, writtenAt, headers } = message;
  return {
    id: 0,
    priority,
    requestBody: body ?? null,
    route,
    type: messageType,
    extraData: extraData === undefined ? null : JSON.stringify(extraData),
    httpAction,
    userId,
    account: account ?? null,
    timeStamp: writtenAt,
    headers: headers ? JSON.stringify(headers) : null,
    sequence: message.sequence ?? null,
    series: message.series ?? null,
    vehicleId: message.vehicleId ?? null,
    requestId: message.requestId ?? null,
  };
}

async function dropUnsavedSteps(db: DbHelper, store: AppStore | undefined): Promise<void> {
  const lastSavedId = store?.getState().bffReducer.lastSavedRequest;
  try {
    if (lastSavedId === undefined) {
      // The saved state is new or was lost, and cannot tell which requests belong to unsaved steps: all of them count.
      // The id lets it tell from now on.
      await detachAllFromSteps(db);
      store?.dispatch(bffActions.setLastSavedRequest(0));
      return;
    }
    const { rowsAffected } = await deleteRequestsOfUnsavedSteps(db, lastSavedId);
    if (rowsAffected > 0) logInfo('BFFClient | requests of a step that was not saved: ', rowsAffected);
  } catch (error) {
    logError('BFFClient | requests of a step that was not saved stay in the queue: ', error);
  }
}
