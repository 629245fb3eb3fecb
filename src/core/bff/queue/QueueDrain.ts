import type { UnknownAction } from 'redux';
import type { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { steps } from '@/core/store/saving/steps';
import { ProfileActions } from '@/signin/state/profileActions';
import { type BffMessage, type MessagePriority, messagePriorities } from '../BffMessage';
import { type BffConnectionState, bffConnectionStates } from '../bffConnectionStates';
import { bffTimes } from '../bffTimes';
import { type DriverId, isSameDriver } from '../driverIdOf';
import { type HttpResponse, isStatusOk } from '../HttpResponse';
import { AlreadySendingError, RequestFailure } from '../sendFailures';
import {
  deleteFromQueue,
  getMessagesFromQueue,
  maxTimeToKeepMessagesInTheQueue,
  type QueuedRequest,
  setAsideUnreadable,
} from './bffQueueDbHelper';
import { canBeSent, messageFromQueue } from './messageFromQueue';

const { idle, sending, noBFFConnection, noNetworkConnection } = bffConnectionStates;

const messagesToSendInBatch = 2;
const highestFirst = Object.values(messagePriorities).sort((one, other) => other - one);

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.COMMUNICATION, ...parts);
const logError = (...parts: unknown[]) => logger.error(LogFeatures.COMMUNICATION, ...parts);

/** What a drain needs of the client. Driver and state can change at any wait, so it asks for them each time. */
interface Sender {
  driver(): DriverId | undefined;
  connectionState(): BffConnectionState;
  setConnectionState(state: BffConnectionState): void;
  baseUrl(): string;
  isForPresentEnvironment(row: QueuedRequest): boolean;
  checkStatus(): Promise<unknown>;
  openQueue(): Promise<DbHelper>;
  holdsAnyOf(driver: DriverId): boolean;
  releaseHeld(driver: DriverId): Promise<void>;
  /** Rejects when the request must stay in the queue. */
  send(message: BffMessage): Promise<HttpResponse | undefined>;
  startDrain(): void;
  onEmpty(): void;
  countForSignOut(): Promise<void>;
  dispatch(action: UnknownAction): void;
}

/** Sends the rows of the queue one after another, the most urgent first, and deletes each that was answered. */
export class QueueDrain {
  /** The connection state cannot tell this: a lost network or a new token changes it in the middle of a drain. */
  isRunning = false;
  /** Whether the last drain has tried all that waited. What the backend fails on may still wait. */
  isThrough = false;
  /** Somebody needed a drain while one was running. When that one fails, its successor starts at once. */
  private shouldDrainAgain = false;
  /** Counts the rows that are written, so that a drain notices one that came while it ran. */
  private writtenRows = 0;
  /** Requests that the backend has answered, but whose rows could not be deleted. */
  private readonly answeredIds = new Set<number>();
  /** True once an environment other than the present one was out of reach, until the next sign-in or start. */
  private leavesOthersWaiting = false;
  /**
   * The last requests, by priority, that a sound backend failed on since the queue was last gone through. Those after
   * them go first. Then it is their turn again, so that a repaired backend gets everything in order.
   */
  private readonly passedOver = new Map<MessagePriority, number>();
  /** Ids and types of those requests. While one waits, others of its type get a single try at a time. */
  private readonly failed = new Map<number, string>();
  private nextTry?: ReturnType<typeof setTimeout>;

  constructor(private readonly sender: Sender) {}

  /** Whether requests of the current driver wait that a sound backend has failed on. */
  get leavesFailed(): boolean {
    return this.failed.size > 0;
  }

  askForAnother(): void {
    this.shouldDrainAgain = true;
  }

  noteWrittenRow(): void {
    this.writtenRows += 1;
  }

  noteOtherDriver(): void {
    this.leavesOthersWaiting = false;
    this.passedOver.clear();
    this.failed.clear();
    if (this.isRunning) this.askForAnother();
  }

  /**
   * The driver may have written the last request of the day: no other would start a drain. Also with nothing to
   * send, since screens wait for the backend to be back.
   */
  planNextTry(): void {
    this.cancelNextTry();
    const isBackendAway = this.sender.connectionState() === noBFFConnection;
    if (!isBackendAway && !this.leavesFailed) return;
    const { nextTryAfter, nextTryOfFailed } = bffTimes;
    this.nextTry = setTimeout(() => this.sender.startDrain(), isBackendAway ? nextTryAfter : nextTryOfFailed);
  }

  cancelNextTry(): void {
    clearTimeout(this.nextTry);
  }

  /** Resolves when the first batch is done. */
  async start(onLogout: boolean): Promise<void> {
    if (this.isRunning) {
      throw new AlreadySendingError(
        `BFFClient | sendQueue | Not sending because connection state is already sending, userId: ${this.sender.driver()}`,
      );
    }
    if (this.sender.connectionState() === noNetworkConnection || this.sender.driver() === undefined) {
      throw new Error(
        `BFFClient | sendQueue | Not sending because there is no userId or there is no network connection. Connection state: ${this.sender.connectionState()}, userId: ${this.sender.driver()}`,
      );
    }
    this.isRunning = true;
    this.isThrough = false;
    this.shouldDrainAgain = false;
    if (this.sender.connectionState() === noBFFConnection) {
      this.sender.setConnectionState(sending);
      try {
        await this.sender.checkStatus();
      } catch (error) {
        logInfo('BFF Client | sendQueue | BFF still offline after checking status - error: ', error);
        this.endDrain(noBFFConnection);
        throw new Error('BFF Client | sendQueue | BFF still offline after checking status');
      }
    } else if (onLogout) {
      bffConnectionStates.isSendingQueueRequestOnLogout = true;
    }
    await this.sendQueueBatch();
  }

  private async sendQueueBatch(): Promise<void> {
    let goesOn = false;
    try {
      goesOn = await this.sendNextRows();
    } catch (error) {
      logError('BFFClient | sendQueueBatch | error occurred while sending batch: ', error);
      this.endDrain(noBFFConnection);
    }
    if (!goesOn) return;
    this.sendQueueBatch().catch((error) => logError('BFFClient | sendQueueBatch | error: ', error));
  }

  /** One batch. Tells whether the drain goes on. */
  private async sendNextRows(): Promise<boolean> {
    const onLogout = bffConnectionStates.isSendingQueueRequestOnLogout;
    if (onLogout) await this.sender.countForSignOut();
    const driver = this.sender.driver();
    if (driver === undefined || this.sender.connectionState() === noNetworkConnection)
      return this.endDrain(idle);
    this.sender.setConnectionState(sending);
    if (this.sender.holdsAnyOf(driver)) await this.sender.releaseHeld(driver);
    const writtenBefore = this.writtenRows;
    const rows = await this.readNextRows(driver);
    if (rows.length === 0) {
      // There may be a new row of a priority that was read already, or one of a driver who signed in meanwhile.
      if (this.writtenRows !== writtenBefore || !isSameDriver(driver, this.sender.driver())) return true;
      if (this.sender.holdsAnyOf(driver)) return true;
      this.passedOver.clear();
      this.isThrough = true;
      this.sender.onEmpty();
      this.endDrain(idle);
      logInfo('BFFClient | sendQueueBatch | All messages in queue have been sent');
      return false;
    }
    if (rows.some(({ isOfStep }) => isOfStep)) await steps.whenRequestsCount();
    const sentIds: number[] = [];
    for (const row of rows) {
      if (!isSameDriver(driver, this.sender.driver())) {
        logInfo(
          `BFFClient | sendQueueBatch | not sending message because different user, user id of the message: ${row.userId}, current user id: ${this.sender.driver()}`,
          ` Message type: ${row.type}`,
          ` Message id: ${row.id}`,
        );
        continue;
      }
      if (!canBeSent(row)) {
        await this.takeOut(row);
        continue;
      }
      try {
        if (!this.answeredIds.has(row.id)) await this.sendRow(row, onLogout);
      } catch (error) {
        if (error instanceof RequestFailure) {
          if (error.isForGood) await this.takeOut(row);
          else this.passOver(row);
          if (onLogout) this.sender.dispatch(ProfileActions.updateQueueProgress(true));
          continue;
        }
        if (this.sender.isForPresentEnvironment(row)) throw error;
        // The request was written for an earlier environment, which may be gone for good. Is the present one there?
        await this.sender.checkStatus();
        this.leavesOthersWaiting = true;
        break;
      }
      await this.deleteAnswered(row.id);
      sentIds.push(row.id);
    }
    logInfo('BFFClient | sendQueueBatch | sent message ids: ', sentIds.join(','));
    // A sign-out asks for each batch itself, unless the driver has stopped waiting for it meanwhile.
    return onLogout && bffConnectionStates.isSendingQueueRequestOnLogout ? this.endDrain(idle) : true;
  }

  private async readNextRows(driver: DriverId): Promise<QueuedRequest[]> {
    const address = this.leavesOthersWaiting ? this.sender.baseUrl() : undefined;
    for (const priority of highestFirst) {
      logInfo('BFFClient | sendQueueBatch | getting messages with priority: ', priority);
      const rows = getArrayForRows<QueuedRequest>(
        await getMessagesFromQueue(
          await this.sender.openQueue(),
          messagesToSendInBatch,
          priority,
          driver,
          address,
          this.passedOver.get(priority),
        ),
      );
      if (rows.length > 0) return rows;
    }
    return [];
  }

  private async takeOut(row: QueuedRequest): Promise<void> {
    const message = `BFFClient | sendQueueBatch | queued message ${row.id} (${row.type}) cannot be read and is set aside: `;
    logError(message, row);
    await setAsideUnreadable(await this.sender.openQueue(), row);
    this.failed.delete(row.id);
  }

  private passOver({ id, type, priority, userId }: QueuedRequest): void {
    if (!isSameDriver(userId, this.sender.driver())) return;
    this.failed.set(id, type);
    this.passedOver.set(priority, id);
  }

  private async sendRow(row: QueuedRequest, onLogout: boolean): Promise<void> {
    const message = messageFromQueue(row);
    message.mayStay = Date.now() - message.writtenAt < maxTimeToKeepMessagesInTheQueue;
    message.hasFailed = [...this.failed.values()].includes(row.type);
    const response = await this.sender.send(message);
    this.answeredIds.add(row.id);
    if (!onLogout) return;
    logger.info(LogFeatures.SIGNOUT, 'Signout | response for request call ', response?.statusCode);
    if (!response) return;
    this.sender.dispatch(
      isStatusOk(response.statusCode)
        ? ProfileActions.updateQueueProgress()
        : ProfileActions.updateQueueProgress(true),
    );
  }

  /**
   * Deleted at once, and not with the rest of the batch: if the app were closed in between, the backend would get it
   * twice.
   */
  private async deleteAnswered(id: number): Promise<void> {
    logInfo('BFFClient | sendQueueBatch | Begin deleting messages from queue');
    try {
      const { rowsAffected } = await deleteFromQueue(await this.sender.openQueue(), [id]);
      logInfo('BFFClient | sendQueueBatch | Rows deleted from queue: ', rowsAffected);
    } catch (error) {
      logError('BFFClient | sendQueueBatch | Deleting messages from queue failed | error: ', error);
      throw error;
    }
    this.answeredIds.delete(id);
    this.failed.delete(id);
  }

  private endDrain(state: typeof idle | typeof noBFFConnection): false {
    try {
      // While the drain took its last look, another request may have failed to reach the backend.
      if (state !== idle || this.sender.connectionState() === sending) this.sender.setConnectionState(state);
    } finally {
      this.isRunning = false;
    }
    // A try whose time came during the drain has started nothing.
    this.planNextTry();
    if (state !== idle && this.shouldDrainAgain) this.sender.startDrain();
    return false;
  }
}
