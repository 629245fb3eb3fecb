import { appConstants } from '@/core/constants/appConstants';
import type { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows } from '@/core/database/sqlResultUtils';
import { findEnvironment } from '@/core/environments/environments';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { defaultLanguage } from '@/core/startup/i18n';
import { steps } from '@/core/store/saving/steps';
import type { AppStore } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { ProfileActions } from '@/signin/state/profileActions';
import type { BaseReceiver } from './BaseReceiver';
import type { BffMessage } from './BffMessage';
import { type BffConnectionState, bffConnectionStates } from './bffConnectionStates';
import { bffTimes } from './bffTimes';
import { driverBFFRoutes } from './driverBFFRoutes';
import { type DriverId, driverIdOf, isSameDriver } from './driverIdOf';
import { HttpClient, type RetryRule } from './HttpClient';
import { HttpResponse, httpStatusCodes, isStatusOk } from './HttpResponse';
import {
  countMessagesInQueue,
  deleteMessagesOfPreviousUsers,
  deleteRequestsOfUnsavedSteps,
  detachAllFromSteps,
  detachFromStep,
  getContextsInQueue,
  getMessagesFromQueue,
  initBffQueueDb,
  insertIntoMessageQueue,
  isInMessageQueue,
  type QueuedRequest,
} from './queue/bffQueueDbHelper';
import { HeldRequests } from './queue/HeldRequests';
import { QueueDrain } from './queue/QueueDrain';
import { isAlreadySending, RequestFailure, staysInQueue, waitsForNetwork } from './sendFailures';
import { bffActions } from './state/bffActions';
import { claimsToBeOnTime, dateLateReport } from './timedReports';

const { idle, sending, noBFFConnection, noNetworkConnection } = bffConnectionStates;

const messagesRoute = 'v2/api/messages';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.COMMUNICATION, ...parts);
const logError = (...parts: unknown[]) => logger.error(LogFeatures.COMMUNICATION, ...parts);

/** Rows of the queue as a list that also answers `item(index)`, as a result set does. */
type QueuedRequests = QueuedRequest[] & { item(index: number): QueuedRequest | undefined };

/** Gives the access token. `refused` is one that the backend has just refused, in case there can be another. */
type TokenCallBack = (refused?: string) => Promise<string | undefined>;

/** Gives the body in the form in which it has to go out. */
type BodyCompleter = (message: BffMessage) => string;

/**
 * The single sender of requests to the driver BFF. Requests that must not be lost are written to a database first
 * and go from there, one after another, as soon as the backend can be reached.
 */
class DriverBFFClient {
  connectionState!: BffConnectionState;
  private ready!: boolean;
  private client!: HttpClient;
  /**
   * Not known until the queue is open. The store may still say what was true in the last run, so the first news always
   * goes to it.
   */
  private hasMessagesInQueue?: boolean;
  private responseReceivers!: BaseReceiver[];
  private messageTypesToQueue!: string[];
  private bodyCompleters!: Map<string, BodyCompleter>;
  private messageTypesOfSteps!: string[];
  private queueDb?: Promise<DbHelper>;
  private opening?: Promise<void>;
  private userId?: DriverId;
  private getTokenCallBack?: TokenCallBack;
  private store?: AppStore;

  private held!: HeldRequests;
  private drain!: QueueDrain;

  private readonly numberOfRetries = 3;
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
    retryDelay: waitAfter,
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
    this.bodyCompleters = new Map();
    this.messageTypesOfSteps = [];
    this.queueDb = undefined;
    this.opening = undefined;
    this.userId = undefined;
    this.getTokenCallBack = undefined;
    this.store = undefined;
    this.held = new HeldRequests();
    this.drain?.cancelNextTry();
    this.drain = new QueueDrain({
      driver: () => this.userId,
      connectionState: () => this.connectionState,
      setConnectionState: (state) => this.setConnectionState(state),
      baseUrl: () => this.baseUrl(),
      isForPresentEnvironment: (row) => this.getDriverBFF(row).startsWith(this.baseUrl()),
      checkStatus: () => this.checkStatus(),
      openQueue: () => this.openQueue(),
      holdsAnyOf: (driver) => this.held.hasAnyOf(driver),
      releaseHeld: (driver) => this.releaseHeld(driver),
      send: (message) => this.sendMessage(message, true),
      startDrain: () => void this.startDrain(),
      onEmpty: () => this.setHasMessagesInQueue(false),
      countForSignOut: () => this.getTotalCountOfMessageInQueue(),
      dispatch: (action) => this.store?.dispatch(action),
    });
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

  /** With `isOfStep`, a request that a step of the driver's work writes goes out only when that step is saved. */
  addMessageTypeToBeQueued(messageType: string, isOfStep = false): void {
    this.messageTypesToQueue.push(messageType);
    if (isOfStep) this.messageTypesOfSteps.push(messageType);
  }

  /** For requests that carry a secret. It must not lie in the queue with them, so it is added as they go out. */
  completeBodiesOf(messageType: string, complete: BodyCompleter): void {
    this.bodyCompleters.set(messageType, complete);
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
      // These are left from the last run. A driver who is still signed in and a network that never went away bring no
      // news that would send them.
      if (areWaiting) this.startDrain();
    } catch (error) {
      logError('BFFClient | initQueueDb | error while initializing the queue db, Error: ', error);
    }
  }

  /** Whoever needs the queue opens it: a disk that was full at the start of the app may have room by now. */
  private openQueue(): Promise<DbHelper> {
    this.queueDb ??= initBffQueueDb().then(async (db) => {
      if (!db) {
        this.queueDb = undefined;
        throw new Error('The queue database cannot be opened');
      }
      await this.dropUnsavedSteps(db);
      return db;
    });
    return this.queueDb;
  }

  private async dropUnsavedSteps(db: DbHelper): Promise<void> {
    const lastSavedId = this.store?.getState().bffReducer.lastSavedRequest;
    try {
      if (lastSavedId === undefined) {
        // The saved state is new or was lost, so it cannot say which requests do not count: all of them do. It has to
        // say so for the steps to come.
        await detachAllFromSteps(db);
        this.store?.dispatch(bffActions.setLastSavedRequest(0));
        return;
      }
      const { rowsAffected } = await deleteRequestsOfUnsavedSteps(db, lastSavedId);
      if (rowsAffected > 0) logInfo('BFFClient | requests of a step that was not saved: ', rowsAffected);
    } catch (error) {
      logError('BFFClient | requests of a step that was not saved stay in the queue: ', error);
    }
  }

  /**
   * Another driver has signed in or, without an id, the last one has signed out. Reducers call this, so nothing is
   * dispatched at once.
   */
  async setUserId(userId?: DriverId): Promise<void> {
    if (!isSameDriver(userId, this.userId)) this.drain.noteOtherDriver();
    this.userId = userId;
    logInfo('BFFClient | setUserId | setting user id: ', userId);
    this.setConnectionState(idle, true);
    if (userId === undefined) return;
    await this.opening;
    if (!this.ready) return;
    try {
      const { rowsAffected } = await deleteMessagesOfPreviousUsers(await this.openQueue(), userId);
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
    this.drain.planNextTry();
    const isBack = previous === noNetworkConnection;
    const mayWait = this.hasMessagesInQueue !== false || (isBack && this.drain.leavesFailed);
    if (state !== idle || !mayWait) return;
    if (this.drain.isRunning) {
      // The request under way may have died with the old network.
      if (isBack) this.drain.askForAnother();
      return;
    }
    logInfo('BFFClient | setConnectionState | try sending queue...');
    this.startDrain();
  }

  /** Does nothing when a drain runs or cannot run. Whatever makes one possible again also starts it. */
  private async startDrain(): Promise<void> {
    // Also because a reducer may be running: until it is done the store can be neither read nor changed.
    await this.opening;
    const isPossible =
      this.ready && this.userId !== undefined && this.connectionState !== noNetworkConnection;
    if (this.drain.isRunning || !isPossible) return;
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
    if (!message.isRoutine) logInfo('BFFClient | sendMessage | Beginning of send message: ', message.route);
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
      // What could not be written into the queue goes out at once. Its answer is judged like that of a queued request.
      return await this.sendAtOnce(message, true);
    } catch (failure) {
      if (!message.isKeptBySender && !(failure instanceof RequestFailure)) this.hold(message, driver);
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

  /**
   * What is held in memory goes into the queue when the disk has room again. Otherwise it goes out before the queue,
   * whose rows outlive the app.
   */
  private async releaseHeld(driver: DriverId): Promise<void> {
    await this.storeHeld(driver);
    await this.held.passOn(driver, async (message) => {
      if (!isSameDriver(driver, this.userId)) return false;
      await this.sendAtOnce(message, true).catch((failure: unknown) => {
        // Nobody can ever send it, and the others must not wait for it.
        if (!(failure instanceof RequestFailure)) throw failure;
      });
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
      if (isAlreadySending(error)) this.drain.askForAnother();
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
    const driver = this.userId;
    let response: HttpResponse;
    try {
      response = await (fromQueue ? this.requestQueued(message) : this.request(message, undefined));
      if (!message.isRoutine || !isStatusOk(response.statusCode)) {
        logInfo(
          `BFFClient | Response: ${toLogText(response)}`,
          `, route: ${route}, messageType: ${messageType}, extraData: ${toLogText(extraData)}`,
        );
      }
      // What the last driver has asked must not be shown to the next one. While nobody is signed in, the receivers
      // still end what waits for the answer.
      const isOfLastDriver = this.userId !== undefined && !isSameDriver(driver, this.userId);
      if (fromQueue || !isOfLastDriver) this.handToReceivers(message, response, fromQueue);
    } catch (failure) {
      logError('BFFClient | error: ', failure);
      if (failure instanceof RequestFailure) throw failure;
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

  /**
   * A server error says nothing about the request while the backend fails as a whole. When a sound backend gives it
   * again and again, that request must not hold up all others.
   */
  private async requestQueued(message: BffMessage): Promise<HttpResponse> {
    const driver = this.userId;
    for (let attempt = 0; ; attempt += 1) {
      let response = await this.requestInTime(message, driver);
      if (response.statusCode === httpStatusCodes.unAuthorized) {
        // The token may have run out on the way. With the same token the answer would be the same again.
        const refused = message.token;
        if ((await this.getTokenCallBack?.(refused)) !== refused)
          response = await this.request(message, driver);
      }
      if (response.statusCode !== httpStatusCodes.internalServerError_500) return response;
      const isBackendSound = await this.checkStatus().catch(() => false);
      // The receivers must not take it for a refusal either.
      if (!isBackendSound) return new HttpResponse(httpStatusCodes.serviceUnavailable_503, response.json);
      if (message.hasFailed || attempt + 1 === this.numberOfRetries) {
        if (!message.mayStay) return response;
        throw new RequestFailure(`The backend fails on ${message.messageType}`, false);
      }
      await new Promise((resolve) => setTimeout(resolve, waitAfter(attempt)));
    }
  }

  /** A report that gets no answer while it is news is given up, and sent again at once with the time of the step. */
  private async requestInTime(message: BffMessage, driver: DriverId | undefined): Promise<HttpResponse> {
    dateLateReport(message);
    if (!claimsToBeOnTime(message)) return this.request(message, driver);
    try {
      return await this.request(message, driver, bffTimes.onTime);
    } catch (failure) {
      dateLateReport(message);
      if (claimsToBeOnTime(message)) throw failure;
      return this.request(message, driver);
    }
  }

  /** `driver` is the one who wrote the queued request: it never goes out with the token of another. */
  private async request(
    message: BffMessage,
    driver: DriverId | undefined,
    timeLimit = answerLimitFor(message),
  ): Promise<HttpResponse> {
    message.token = await this.getTokenCallBack?.();
    if (driver !== undefined && !isSameDriver(driver, this.userId)) {
      throw new Error('The driver changed before the request was sent');
    }
    // The token may have been long in coming.
    if (driver !== undefined) dateLateReport(message);
    const { isRoutine } = message;
    const options = message.getMessageOptions({ ...this.fetchOptions, timeLimit, isRoutine });
    const complete = this.bodyCompleters.get(message.messageType);
    try {
      if (complete) options.body = complete(message);
    } catch (error) {
      throw new RequestFailure(`${message.messageType} cannot be completed: ${failureText(error)}`, true);
    }
    return this.client.call(message.route, options, message.extraData);
  }

  /** The backend has accepted a queued request even when a receiver fails on its answer. */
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
  sendQueue(onLogout = false): Promise<void> {
    return this.drain.start(onLogout);
  }

  /** Resolves with the id of the new row, or with nothing when the message does not wait there. */
  async insertMessageInQueueDb(message: BffMessage): Promise<number | undefined> {
    const { route, body, messageType, extraData, httpAction, priority, headers } = message;
    if (!this.messageTypesToQueue.includes(messageType)) return undefined;
    const { userId } = this;
    const isOfStep =
      steps.isOpen && this.messageTypesOfSteps.includes(messageType) && !message.isKeptBySender;
    const write = async () => {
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
        isOfStep,
        // It may have been held in memory until now.
        message.writtenAt,
      );
      return result.insertId ?? 0;
    };
    const keep = async (id: number) => detachFromStep(await this.openQueue(), id);
    let insertId: number;
    try {
      insertId = await (isOfStep ? steps.addRequest(write, keep) : write());
    } catch (error) {
      logError('BFFClient | insertMessageIntoQueue | Error while inserting message in queue', error);
      return undefined;
    }
    this.drain.noteWrittenRow();
    this.setHasMessagesInQueue(true);
    logInfo(
      `BFFClient | insertMessageIntoQueue | message of type ${messageType} has been queued added to the queue, queueId: `,
      insertId,
    );
    return insertId;
  }

  /** Counts what waits, for the progress that the sign-out shows. */
  async getTotalCountOfMessageInQueue(): Promise<void> {
    if (this.userId === undefined) return;
    const count = await countMessagesInQueue(await this.openQueue(), this.userId);
    logger.info(LogFeatures.SIGNOUT, 'Signout | queueRequest total count .', count);
    this.store?.dispatch(ProfileActions.updateRequestCount(count));
  }

  /** Whether each request of the queue has had its turn. */
  get hasTriedAll(): boolean {
    return this.drain.isThrough;
  }

  /** Whether the queue has gone out but for what the backend fails on. That waits for later tries. */
  get leavesFailed(): boolean {
    return this.drain.leavesFailed;
  }

  /** Whether such a request of the current driver waits. Reads no bodies, which can be many pictures. */
  async isWaiting(messageType: string): Promise<boolean> {
    const db = await this.openedQueue();
    if (!db || this.userId === undefined) return false;
    return (await countMessagesInQueue(db, this.userId, messageType)) > 0;
  }

  /** What the current driver's waiting requests of these types are about. Reads no bodies either. */
  async getWaitingContexts(messageTypes: readonly string[]): Promise<unknown[]> {
    const db = await this.openedQueue();
    if (!db || this.userId === undefined) return [];
    return (await getContextsInQueue(db, this.userId, messageTypes)).map((text) => JSON.parse(text));
  }

  /** Whether this very request of the current driver waits already. */
  async isInQueue(message: BffMessage): Promise<boolean> {
    const db = await this.openedQueue();
    if (!db || this.userId === undefined) return false;
    return isInMessageQueue(db, this.userId, message);
  }

  /** The current driver's requests that wait, oldest first. */
  async getAllMessages(): Promise<QueuedRequests> {
    const db = await this.openedQueue();
    const result = db && (await getMessagesFromQueue(db, undefined, undefined, this.userId));
    const rows = getArrayForRows<QueuedRequest>(result);
    return Object.assign(rows, { item: (index: number) => rows[index] });
  }

  /** The queue, for a look into it. One that cannot be opened counts as empty. */
  private openedQueue(): Promise<DbHelper | undefined> {
    return this.openQueue().catch(() => undefined);
  }
}

function waitAfter(attempt: number): number {
  return bffTimes.retryWait * 2 ** (attempt + 1);
}

function answerLimitFor({ body = '', answerLimit = bffTimes.answerLimit }: BffMessage): number {
  return answerLimit + Math.ceil(body.length / 1024) * bffTimes.answerLimitPerKilobyte;
}

/** The one client of the process. */
export const BFFClient = new DriverBFFClient();
