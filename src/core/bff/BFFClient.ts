import { appConstants } from '../constants/appConstants';
import type { DbHelper } from '../database/DbHelper';
import { getArrayForRows } from '../database/sqlResultUtils';
import { findEnvironment } from '../environments/environments';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { toLogText } from '../logging/maskSecrets';
import { ProfileActions } from '../signin/state/profileActions';
import { defaultLanguage } from '../startup/defaultLanguage';
import type { AppStore } from '../store/AppStore';
import { AlreadySendingError, isAlreadySending } from './AlreadySendingError';
import type { BaseReceiver } from './BaseReceiver';
import type { BffMessage } from './BffMessage';
import { type BffConnectionState, bffConnectionStates } from './bffConnectionStates';
import {
  countMessagesInQueue,
  deleteFromQueue,
  deleteMessagesOfPreviousUsers,
  getMessagesFromQueue,
  initBffQueueDb,
  insertIntoMessageQueue,
  isInMessageQueue,
  type QueuedRequest,
  setAsideUnreadable,
} from './bffQueueDbHelper';
import { bffTimes } from './bffTimes';
import { driverBFFRoutes } from './driverBFFRoutes';
import { type DriverId, driverIdOf, isSameDriver } from './driverIdOf';
import { failureText } from './failureText';
import { HeldRequests } from './HeldRequests';
import { HttpClient, type RetryRule } from './HttpClient';
import { type HttpResponse, isStatusOk } from './HttpResponse';
import { httpStatusCodes } from './httpConstants';
import { canBeSent, messageFromQueue } from './messageFromQueue';
import { messagePriorities } from './messagePriorities';
import { bffActions } from './state/bffActions';
import { staysInQueue } from './staysInQueue';
import { waitsForNetwork } from './waitsForNetwork';

const { idle, sending, noBFFConnection, noNetworkConnection } = bffConnectionStates;

const highestFirst = Object.values(messagePriorities).sort((one, other) => other - one);
const messagesRoute = 'v2/api/messages';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.COMMUNICATION, ...parts);
const logError = (...parts: unknown[]) => logger.error(LogFeatures.COMMUNICATION, ...parts);

/** Rows of the queue as a list that also answers `item(index)`, as a result set does. */
export type QueuedRequests = QueuedRequest[] & { item(index: number): QueuedRequest | undefined };

/** Gives the access token. Hears of one that the backend has refused, in case there can be another. */
type TokenCallBack = (refused?: string) => Promise<string | undefined>;

/**
 * The single sender of requests to the driver BFF. Requests that must not be lost are written to a database first
 * and go from there, one after another, as soon as the backend can be reached.
 */
class DriverBFFClient {
  connectionState!: BffConnectionState;
  private ready!: boolean;
  private client!: HttpClient;
  /** Not known until the queue is open. The store still holds what the last run said, so it hears the first news. */
  private hasMessagesInQueue?: boolean;
  private responseReceivers!: BaseReceiver[];
  private messageTypesToQueue!: string[];
  private queueDb?: Promise<DbHelper>;
  private opening?: Promise<void>;
  private userId?: DriverId;
  private getTokenCallBack?: TokenCallBack;
  private store?: AppStore;

  /** The state cannot tell: a lost network or a new token changes it in the middle of a drain. */
  private isDraining!: boolean;
  /** Somebody needed a drain while one was running. When that one fails, its successor starts at once. */
  private shouldDrainAgain!: boolean;
  /** Tells a drain that a row came in behind its back. */
  private writtenRows!: number;
  /** Requests that the backend has answered, but whose rows could not be deleted. */
  private answeredIds!: Set<number>;
  /** Since another environment than the present one was out of reach, until the next sign-in or start. */
  private leavesOthersWaiting!: boolean;
  private held!: HeldRequests;
  private nextTry?: ReturnType<typeof setTimeout>;

  private readonly messagesToSendInBatch = 2;
  private readonly numberOfRetries = 3;
  private readonly maxTimeToKeepMessagesInTheQueue = 172_800_000;
  private readonly retryOnErrors: readonly number[] = [
    httpStatusCodes.badGateway_502,
    httpStatusCodes.gatewayTimeout_504,
  ];
  private readonly fetchOptions: RetryRule = {
    retryOn: (attempt, _failure, response) => {
      if (!response || !this.retryOnErrors.includes(response.status)) return false;
      logInfo('BFFClient | fetch | communication issues, try: ', attempt);
      return attempt + 1 < this.numberOfRetries;
    },
    retryDelay: (attempt) => bffTimes.retryWait * 2 ** (attempt + 1),
  };

  constructor() {
    this.initialize();
  }

  initialize(): void {
    this.connectionState = idle;
    this.ready = false;
    this.client = new HttpClient();
    this.hasMessagesInQueue = undefined;
    this.responseReceivers = [];
    this.messageTypesToQueue = [];
    this.queueDb = undefined;
    this.opening = undefined;
    this.userId = undefined;
    this.getTokenCallBack = undefined;
    this.store = undefined;
    this.isDraining = false;
    this.shouldDrainAgain = false;
    this.writtenRows = 0;
    this.answeredIds = new Set();
    this.held = new HeldRequests();
    this.leavesOthersWaiting = false;
    clearTimeout(this.nextTry);
  }

  addStore(store: AppStore): void {
    this.store = store;
    this.userId = driverIdOf(store.getState().auth.user);
    if (this.userId === undefined) {
      logInfo('BFFClient- constructor - No user id in the store so not setting it');
    }
  }

  addResponseReceiver(receiver: BaseReceiver): void {
    this.responseReceivers.push(receiver);
  }

  addMessageTypeToBeQueued(messageType: string): void {
    this.messageTypesToQueue.push(messageType);
  }

  setTokenCallBack(callback: TokenCallBack): void {
    this.getTokenCallBack = callback;
  }

  isBffClientReady(): boolean {
    return this.ready;
  }

  async areThereMessagesInTheQueue(): Promise<boolean> {
    const { rows } = await getMessagesFromQueue(await this.openQueue(), 1, undefined, this.userId);
    const areWaiting = rows.length > 0 || this.held.hasAnyOf(this.userId);
    this.setHasMessagesInQueue(areWaiting);
    return areWaiting;
  }

  initQueueDb(): Promise<void> {
    this.opening = this.beginSending();
    return this.opening;
  }

  private async beginSending(): Promise<void> {
    try {
      await this.openQueue().finally(() => {
        this.ready = true;
      });
      const areWaiting = await this.areThereMessagesInTheQueue();
      logInfo('BFFClient | initQueueDb | queueDb initialized');
      // Left by the last run. A driver who is still signed in and a network that never went away report no news.
      if (areWaiting) this.startDrain();
    } catch (error) {
      logError('BFFClient | initQueueDb | error while initializing the queue db, Error: ', error);
    }
  }

  /** Whoever needs the queue opens it: a disk that was full at the start of the app may have room by now. */
  private openQueue(): Promise<DbHelper> {
    this.queueDb ??= initBffQueueDb().then((db) => {
      if (db) return db;
      this.queueDb = undefined;
      throw new Error('The queue database cannot be opened');
    });
    return this.queueDb;
  }

  /** A change of driver, absent at sign-out. The sign-in reducers call this, so nothing is dispatched at once. */
  async setUserId(userId?: DriverId): Promise<void> {
    if (!isSameDriver(userId, this.userId)) {
      this.leavesOthersWaiting = false;
      if (this.isDraining) this.shouldDrainAgain = true;
    }
    this.userId = userId;
    logInfo('BFFClient | setUserId | setting user id: ', userId);
    this.setConnectionState(idle, true);
    if (userId === undefined) return;
    await this.opening;
    if (!this.ready) return;
    try {
      const maxAge = this.maxTimeToKeepMessagesInTheQueue;
      const { rowsAffected } = await deleteMessagesOfPreviousUsers(await this.openQueue(), userId, maxAge);
      if (rowsAffected > 0) {
        logger.warn(
          LogFeatures.COMMUNICATION,
          'BFFClient | setUserId | messages deleted from previous users: ',
          rowsAffected,
        );
      }
      if (await this.areThereMessagesInTheQueue()) {
        logInfo('BFFClient | setUserId | messages found in queue, trying to send queue...');
      } else if (this.store?.getState().bffReducer.connectionState !== noBFFConnection) {
        return;
      }
      // A drain that finds nothing tells the screens that the failure of the last driver's requests is over.
      this.sendQueue().catch((error) => {
        if (!isAlreadySending(error)) logError('BFFClient | setUserId | error while sending queue: ', error);
      });
    } catch (error) {
      logError('BFFClient | setUserId | error while setting user id: ', error);
    }
  }

  /** `fromSlice`: the store knows of the change already, or is just being told. */
  setConnectionState(state: BffConnectionState, fromSlice = false): void {
    const previous = this.connectionState;
    // A network that was lost stays lost until it returns, whatever becomes of the requests under way.
    if (state === previous || (previous === noNetworkConnection && state !== idle)) return;
    if (!fromSlice && state !== sending) this.store?.dispatch(bffActions.setConnectionState(state));
    logInfo(
      `BFFClient | current state: ${state}`,
      ` Previous connection state: ${previous}`,
      ` Has messages in queue: ${this.hasMessagesInQueue}`,
    );
    this.connectionState = state;
    this.planNextTry();
    if (state !== idle || this.hasMessagesInQueue === false) return;
    if (this.isDraining) {
      // The request under way may have died with the old network.
      if (previous === noNetworkConnection) this.shouldDrainAgain = true;
      return;
    }
    logInfo('BFFClient | setConnectionState | try sending queue...');
    this.startDrain();
  }

  /**
   * The driver may have written the last request of the day: no other would start a drain. Also with nothing to
   * send, since screens wait for the backend to be back.
   */
  private planNextTry(): void {
    clearTimeout(this.nextTry);
    if (this.connectionState !== noBFFConnection) return;
    this.nextTry = setTimeout(() => this.startDrain(), bffTimes.nextTryAfter);
  }

  /** Does nothing when a drain runs or cannot run. Whatever makes it possible starts the next one. */
  private async startDrain(): Promise<void> {
    // Also because a reducer may be running: until it is done the store can be neither read nor changed.
    await this.opening;
    const isPossible =
      this.ready && this.userId !== undefined && this.connectionState !== noNetworkConnection;
    if (this.isDraining || !isPossible) return;
    await this.sendQueue().catch((error) =>
      logError('BFFClient | setConnectionState: error returned from sendQueue: ', error),
    );
  }

  setHasMessagesInQueue(flag: boolean): void {
    if (flag === this.hasMessagesInQueue) return;
    logInfo('BFFClient | setHasMessagesInQueue: ', flag);
    this.hasMessagesInQueue = flag;
    this.store?.dispatch(bffActions.setHasMessagesInQueue(flag));
  }

  /** The whole address of the message's route. A queued request keeps the environment that it was written for. */
  getDriverBFF({ route }: Pick<BffMessage, 'route'>): string {
    return /^https?:\/\//i.test(route) ? route : this.baseUrl() + route;
  }

  private baseUrl(): string {
    return findEnvironment(this.store?.getState().config.environment?.name).driverBFF;
  }

  /**
   * Resolves with the answer, or with nothing for a message that goes through the queue: its answer comes through
   * the receivers only. Without network it rejects although a queued message is stored, so never send it again.
   */
  async sendMessage(message: BffMessage, fromQueue = false): Promise<HttpResponse | undefined> {
    logInfo('BFFClient | sendMessage | Beginning of send message: ', message.route);
    const state = this.store?.getState();
    const language = state?.language.language || defaultLanguage;
    message.headers = { ...message.headers, 'accept-language': language };
    message.route = this.getDriverBFF(message);
    const isSecondGeneration = state?.auth.selectedAppVersion === appConstants.versions.v2;
    if (isSecondGeneration && message.route.includes(messagesRoute)) return undefined;
    // The app's first requests come while the queue is being opened.
    if (!this.ready) await this.opening;
    if (!this.ready) return Promise.reject('BFFClient is not yet initialized');
    if (this.userId === undefined) return Promise.reject('not sending message because no user id');
    if (!fromQueue && this.messageTypesToQueue.includes(message.messageType)) {
      return this.sendThroughQueue(message, this.userId);
    }
    return this.sendAtOnce(message, fromQueue);
  }

  private async sendThroughQueue(message: BffMessage, driver: DriverId): Promise<HttpResponse | undefined> {
    if (this.held.hasAnyOf(driver)) await this.storeHeld(driver);
    if (this.held.hasAnyOf(driver) && !message.isKeptBySender) {
      this.hold(message, driver);
      return Promise.reject('not sending message because older ones could be neither stored nor sent');
    }
    if ((await this.insertMessageInQueueDb(message)) !== undefined) return this.sendWhatWaits();
    try {
      // What could not be written goes at once, and its answer is judged like that of any row.
      return await this.sendAtOnce(message, true);
    } catch (failure) {
      if (!message.isKeptBySender) this.hold(message, driver);
      throw failure;
    }
  }

  private hold(message: BffMessage, driver: DriverId): void {
    logError(`BFFClient | sendMessage | message of type ${message.messageType} waits in memory only`);
    this.held.add(message, driver);
    if (!isSameDriver(driver, this.userId)) return;
    this.setHasMessagesInQueue(true);
    this.startDrain();
  }

  private storeHeld(driver: DriverId): Promise<void> {
    return this.held.passOn(
      driver,
      async (message) =>
        isSameDriver(driver, this.userId) && (await this.insertMessageInQueueDb(message)) !== undefined,
    );
  }

  /** Into the queue when the disk has room again, else ahead of it: its rows outlive the app, these do not. */
  private async releaseHeld(driver: DriverId): Promise<void> {
    await this.storeHeld(driver);
    await this.held.passOn(driver, async (message) => {
      if (!isSameDriver(driver, this.userId)) return false;
      await this.sendAtOnce(message, true);
      return true;
    });
  }

  private async sendWhatWaits(): Promise<undefined> {
    const state = this.connectionState;
    if (state !== idle) logInfo('BFFClient | sendMessage | connection not idle - state: ', state);
    if (state === sending) return;
    if (state === noNetworkConnection) {
      return Promise.reject(waitsForNetwork);
    }
    if (state === noBFFConnection) {
      logInfo('BFFClient | sendMessage | noBffConnection trying to send queue');
    }
    this.sendQueue().catch((error) => {
      if (isAlreadySending(error)) this.shouldDrainAgain = true;
      logInfo(
        state === idle
          ? '| BFFClient send messageQueue returned error: '
          : 'BFFClient | sendMessage | error from sendQueue: ',
        error,
      );
    });
  }

  private async sendAtOnce(message: BffMessage, fromQueue: boolean): Promise<HttpResponse> {
    const { route, messageType, extraData } = message;
    const driver = fromQueue ? this.userId : undefined;
    let response: HttpResponse;
    try {
      response = await this.request(message, driver);
      if (fromQueue && response.statusCode === httpStatusCodes.unAuthorized) {
        // The token may have run out on the way. With the same token the answer would be the same again.
        const refused = message.token;
        if ((await this.getTokenCallBack?.(refused)) !== refused)
          response = await this.request(message, driver);
      }
      logInfo(
        `BFFClient | Response: ${toLogText(response)}`,
        `, route: ${route}, messageType: ${messageType}, extraData: ${toLogText(extraData)}`,
      );
      this.handToReceivers(message, response, fromQueue);
    } catch (failure) {
      logError('BFFClient | error: ', failure);
      return Promise.reject(
        `Exception while posting data to ${route}, error: ${failureText(failure)}, body: ${toLogText(message.body)}`,
      );
    }
    const { statusCode } = response;
    if (this.retryOnErrors.includes(statusCode) || (fromQueue && staysInQueue(statusCode))) {
      this.setConnectionState(noBFFConnection);
      return Promise.reject('There are issues with the remote service, stop sending');
    }
    return response;
  }

  /** `driver` is whose queued request it is: it never goes out with the token of another. */
  private async request(message: BffMessage, driver: DriverId | undefined): Promise<HttpResponse> {
    message.token = await this.getTokenCallBack?.();
    if (driver !== undefined && !isSameDriver(driver, this.userId)) {
      throw new Error('The driver changed before the request was sent');
    }
    const options = message.getMessageOptions({ ...this.fetchOptions, timeLimit: answerLimitFor(message) });
    return this.client.call(message.route, options, message.extraData);
  }

  /** The backend has accepted a queued request, whatever a receiver makes of the answer. */
  private handToReceivers(message: BffMessage, response: HttpResponse, fromQueue: boolean): void {
    const { messageType, extraData } = message;
    for (const receiver of this.responseReceivers) {
      if (!receiver.getMessageTypes().includes(messageType)) continue;
      try {
        receiver.parseMessage(messageType, response, extraData);
      } catch (error) {
        if (!fromQueue) throw error;
        logError(`BFFClient | ${receiver.name} failed on the answer to ${messageType}: `, error);
      }
    }
  }

  async checkStatus(): Promise<true> {
    try {
      const url = this.baseUrl() + driverBFFRoutes.status;
      const response = await this.client.get(url, { timeLimit: bffTimes.answerLimit });
      if (isStatusOk(response.statusCode)) return true;
      throw new Error(
        `BFF Client | checkStatus | check status failed, status code: ${response.statusCode} ${toLogText(response)}`,
      );
    } catch (error) {
      logger.warn(LogFeatures.COMMUNICATION, 'BFFClient | checkStatus returned error: ', error);
      throw new Error(`BFF Client | checkStatus | check status failed, Error: ${failureText(error)}`);
    }
  }

  /** Starts a drain. Resolves when its first batch is done; the others follow on their own. */
  async sendQueue(onLogout = false): Promise<void> {
    if (this.isDraining) {
      throw new AlreadySendingError(
        `BFFClient | sendQueue | Not sending because connection state is already sending, userId: ${this.userId}`,
      );
    }
    if (this.connectionState === noNetworkConnection || this.userId === undefined) {
      throw new Error(
        `BFFClient | sendQueue | Not sending because there is no userId or there is no network connection. Connection state: ${this.connectionState}, userId: ${this.userId}`,
      );
    }
    this.isDraining = true;
    this.shouldDrainAgain = false;
    if (this.connectionState === noBFFConnection) {
      this.setConnectionState(sending);
      try {
        await this.checkStatus();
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
    if (onLogout) await this.getTotalCountOfMessageInQueue();
    const driver = this.userId;
    if (driver === undefined || this.connectionState === noNetworkConnection) return this.endDrain(idle);
    this.setConnectionState(sending);
    if (this.held.hasAnyOf(driver)) await this.releaseHeld(driver);
    const writtenBefore = this.writtenRows;
    const rows = await this.readNextRows(driver);
    if (rows.length === 0) {
      // Also a row of a priority that had been read already, or of a driver who signed in meanwhile.
      if (this.writtenRows !== writtenBefore || !isSameDriver(driver, this.userId)) return true;
      if (this.held.hasAnyOf(driver)) return true;
      this.setHasMessagesInQueue(false);
      this.endDrain(idle);
      logInfo('BFFClient | sendQueueBatch | All messages in queue have been sent');
      return false;
    }
    const sentIds: number[] = [];
    for (const row of rows) {
      if (!isSameDriver(driver, this.userId)) {
        logInfo(
          `BFFClient | sendQueueBatch | not sending message because different user, user id of the message: ${row.userId}, current user id: ${this.userId}`,
          ` Message type: ${row.type}`,
          ` Message id: ${row.id}`,
        );
        continue;
      }
      if (!canBeSent(row)) {
        const message = `BFFClient | sendQueueBatch | queued message ${row.id} (${row.type}) cannot be read and is set aside: `;
        logError(message, row);
        await setAsideUnreadable(await this.openQueue(), row);
        continue;
      }
      try {
        if (!this.answeredIds.has(row.id)) await this.sendRow(row, onLogout);
      } catch (error) {
        if (this.getDriverBFF(row).startsWith(this.baseUrl())) throw error;
        // Written before the app changed its environment, which may be gone for good. Is the present one there?
        await this.checkStatus();
        this.leavesOthersWaiting = true;
        break;
      }
      await this.deleteAnswered(row.id);
      sentIds.push(row.id);
    }
    logInfo('BFFClient | sendQueueBatch | sent message ids: ', sentIds.join(','));
    return onLogout ? this.endDrain(idle) : true;
  }

  private async readNextRows(driver: DriverId): Promise<QueuedRequest[]> {
    const address = this.leavesOthersWaiting ? this.baseUrl() : undefined;
    for (const priority of highestFirst) {
      logInfo('BFFClient | sendQueueBatch | getting messages with priority: ', priority);
      const rows = getArrayForRows<QueuedRequest>(
        await getMessagesFromQueue(
          await this.openQueue(),
          this.messagesToSendInBatch,
          priority,
          driver,
          address,
        ),
      );
      if (rows.length > 0) return rows;
    }
    return [];
  }

  private async sendRow(row: QueuedRequest, onLogout: boolean): Promise<void> {
    const response = await this.sendMessage(messageFromQueue(row), true);
    this.answeredIds.add(row.id);
    if (!onLogout) return;
    logger.info(LogFeatures.SIGNOUT, 'Signout | response for request call ', response?.statusCode);
    if (!response) return;
    this.store?.dispatch(
      isStatusOk(response.statusCode)
        ? ProfileActions.updateQueueProgress()
        : ProfileActions.updateQueueProgress(true),
    );
  }

  /** At once, and not with the rest of the batch: were the app closed in between, the backend got it twice. */
  private async deleteAnswered(id: number): Promise<void> {
    logInfo('BFFClient | sendQueueBatch | Begin deleting messages from queue');
    try {
      const { rowsAffected } = await deleteFromQueue(await this.openQueue(), [id]);
      logInfo('BFFClient | sendQueueBatch | Rows deleted from queue: ', rowsAffected);
    } catch (error) {
      logError('BFFClient | sendQueueBatch | Deleting messages from queue failed | error: ', error);
      throw error;
    }
    this.answeredIds.delete(id);
  }

  private endDrain(state: typeof idle | typeof noBFFConnection): false {
    try {
      // While it took its last look a request beside it may have missed the backend.
      if (state !== idle || this.connectionState === sending) this.setConnectionState(state);
    } finally {
      this.isDraining = false;
    }
    // A try that came due during the drain has started nothing.
    this.planNextTry();
    if (state !== idle && this.shouldDrainAgain) this.startDrain();
    return false;
  }

  /** Resolves with the id of the new row, or with nothing when the message does not wait there. */
  async insertMessageInQueueDb(message: BffMessage): Promise<number | undefined> {
    const { route, body, messageType, extraData, httpAction, priority, headers } = message;
    if (!this.messageTypesToQueue.includes(messageType)) return undefined;
    const { userId } = this;
    let insertId: number;
    try {
      const result = await insertIntoMessageQueue(
        await this.openQueue(),
        route,
        body,
        messageType,
        extraData === undefined ? undefined : JSON.stringify(extraData),
        httpAction,
        userId,
        priority,
        headers && JSON.stringify(headers),
      );
      insertId = result.insertId ?? 0;
    } catch (error) {
      logError('BFFClient | insertMessageIntoQueue | Error while inserting message in queue', error);
      return undefined;
    }
    this.writtenRows += 1;
    this.setHasMessagesInQueue(true);
    logInfo(
      `BFFClient | insertMessageIntoQueue | message of type ${messageType} has been queued added to the queue, queueId: `,
      insertId,
    );
    return insertId;
  }

  /** For the progress of the last sending at sign-out. */
  async getTotalCountOfMessageInQueue(): Promise<void> {
    if (this.userId === undefined) return;
    const count = await countMessagesInQueue(await this.openQueue(), this.userId);
    logger.info(LogFeatures.SIGNOUT, 'Signout | queueRequest total count .', count);
    this.store?.dispatch(ProfileActions.updateRequestCount(count));
  }

  /** Whether such a request of the current driver waits. Reads no bodies, which can be many pictures. */
  async isWaiting(messageType: string): Promise<boolean> {
    const db = await this.openedQueue();
    if (!db || this.userId === undefined) return false;
    return (await countMessagesInQueue(db, this.userId, messageType)) > 0;
  }

  /** Whether this very request of the current driver waits already. */
  async isInQueue(message: BffMessage): Promise<boolean> {
    const db = await this.openedQueue();
    if (!db || this.userId === undefined) return false;
    return isInMessageQueue(db, this.userId, message);
  }

  /** What waits of the current driver, oldest first. */
  async getAllMessages(): Promise<QueuedRequests> {
    const db = await this.openedQueue();
    const result = db && (await getMessagesFromQueue(db, undefined, undefined, this.userId));
    const rows = getArrayForRows<QueuedRequest>(result);
    return Object.assign(rows, { item: (index: number) => rows[index] });
  }

  /** For a look into it: nothing waits in a queue that cannot be opened. */
  private openedQueue(): Promise<DbHelper | undefined> {
    return this.openQueue().catch(() => undefined);
  }
}

function answerLimitFor({ body = '', answerLimit = bffTimes.answerLimit }: BffMessage): number {
  return answerLimit + Math.ceil(body.length / 1024) * bffTimes.answerLimitPerKilobyte;
}

/** The one client of the process. */
export const BFFClient = new DriverBFFClient();
