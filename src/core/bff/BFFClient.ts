import { findEnvironment } from '@/core/environments/environments';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { makeRoom } from '@/core/logging/logFiles';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import { defaultLanguage } from '@/core/startup/i18n';
import { platformOf } from '@/core/store/driverPlatform';
import { steps } from '@/core/store/saving/steps';
import type { AppStore } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { ProfileActions } from '@/signin/state/profileActions';
import {
  BackendLine,
  type BodyCompleter,
  numberOfRetries,
  retryOnErrors,
  type TokenCallBack,
  waitAfter,
} from './BackendLine';
import type { BaseReceiver } from './BaseReceiver';
import type { BffMessage } from './BffMessage';
import { type BffConnectionState, bffConnectionStates } from './bffConnectionStates';
import { bffTimes } from './bffTimes';
import { type DriverId, driverIdOf, isSameDriver } from './driverIdOf';
import { describeAnswer, HttpResponse, httpStatusCodes, isStatusOk } from './HttpResponse';
import {
  deleteMessagesOfPreviousUsers,
  detachFromStep,
  getMessagesFromQueue,
  makeAllDue,
  maxTimeToWaitForDriver,
  type QueuedRequest,
  setOthersAside,
} from './queue/bffQueueDbHelper';
import { canBeSent, messageFromQueue } from './queue/messageFromQueue';
import { type Outcome, outcomeOf } from './queue/outcomeOf';
import { RequestQueue, rowOf } from './queue/RequestQueue';
import {
  AlreadySendingError,
  isAlreadySending,
  staysInQueue,
  UnsendableError,
  waitsForNetwork,
} from './sendFailures';
import { bffActions } from './state/bffActions';

const { idle, sending, noBFFConnection, noNetworkConnection } = bffConnectionStates;

const { internalServerError_500, serviceUnavailable_503 } = httpStatusCodes;

const anHour = 3_600_000;

const messagesRoute = 'v2/api/messages';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.COMMUNICATION, ...parts);
const logError = (...parts: unknown[]) => logger.error(LogFeatures.COMMUNICATION, ...parts);

/** Rows of the queue as a list that also answers `item(index)`, as a result set does. */
type QueuedRequests = QueuedRequest[] & { item(index: number): QueuedRequest | undefined };

/**
 * The single sender of requests to the driver BFF. Requests that must not be lost are written to a database first
 * and go from there, one after another, as soon as the backend can be reached.
 */
class DriverBFFClient {
  connectionState!: BffConnectionState;
  private ready!: boolean;
  private opening?: Promise<void>;
  private store?: AppStore;
  private userId?: DriverId;
  private account?: string;
  private responseReceivers!: BaseReceiver[];
  /** The types that wait in the queue, each with whether its requests belong to steps of the driver's work. */
  private messageTypesToQueue!: Map<string, boolean>;
  private line!: BackendLine;
  private queue!: RequestQueue;
  /** Changes with every sign-out and every new driver. */
  private session = 0;
  /**
   * Whether a drain runs. The connection state does not tell, since a lost network or a new token changes that in the
   * middle of a drain.
   */
  private isDraining!: boolean;
  /** Set when something has happened that the drain may have missed when it last looked for requests. */
  private mustLookAgain!: boolean;
  /** When the drain last did so, in milliseconds since 1970. */
  private lastLook = 0;
  /** A copy of the store's flag: the store cannot be asked while a reducer reports a change. */
  private hasMessagesInQueue?: boolean;
  private nextTry?: ReturnType<typeof setTimeout>;

  constructor() {
    this.initialize();
  }

  initialize(): void {
    clearTimeout(this.nextTry);
    this.connectionState = idle;
    this.ready = false;
    this.opening = undefined;
    this.store = undefined;
    this.userId = undefined;
    this.account = undefined;
    this.responseReceivers = [];
    this.messageTypesToQueue = new Map();
    this.line = new BackendLine();
    this.queue?.forgetHeld();
    this.queue = new RequestQueue(() => this.store);
    this.isDraining = false;
    this.mustLookAgain = false;
    this.hasMessagesInQueue = undefined;
  }

  addStore(store: AppStore): void {
    this.store = store;
    const { user } = store.getState().auth;
    this.userId = driverIdOf(user);
    this.account = user?.sub;
    if (this.userId === undefined) {
      logInfo('BFFClient- constructor - No user id in the store so not setting it');
    }
  }

  addResponseReceiver(receiver: BaseReceiver): void {
    this.responseReceivers.push(receiver);
  }

  /** With `isOfStep`, a request that a step of the driver's work writes goes out only when that step is saved. */
  addMessageTypeToBeQueued(messageType: string, isOfStep = false): void {
    this.messageTypesToQueue.set(messageType, isOfStep);
  }

  /**
   * For requests that carry a secret. The secret must not lie in the queue, so it is added when the request goes out.
   */
  completeBodiesOf(messageType: string, complete: BodyCompleter): void {
    this.line.completeBodiesOf(messageType, complete);
  }

  setTokenCallBack(callback: TokenCallBack): void {
    this.line.getTokenCallBack = callback;
  }

  isBffClientReady(): boolean {
    return this.ready;
  }

  /** Whether any of the driver's requests waits, also one that is set aside after failures. */
  async areThereMessagesInTheQueue(): Promise<boolean> {
    const { rows } = await getMessagesFromQueue(await this.queue.open(), 1, undefined, this.userId);
    const areWaiting = rows.length > 0 || this.queue.holdsAnyOf(this.userId);
    this.setHasMessagesInQueue(areWaiting);
    return areWaiting;
  }

  initQueueDb(): Promise<void> {
    this.opening = this.beginSending();
    return this.opening;
  }

  private async beginSending(): Promise<void> {
    try {
      await this.queue.open().finally(() => {
        this.ready = true;
      });
      const areWaiting = await this.areThereMessagesInTheQueue();
      this.setHasDueMessages(areWaiting);
      logInfo('BFFClient | initQueueDb | queueDb initialized');
      // The last run can have left requests, or a saved state in which the backend is away. Nothing else starts a drain
      // when the driver is still signed in and the network has never gone.
      if (areWaiting || this.isSaidToBeAway) this.startDrain(true);
    } catch (error) {
      logError('BFFClient | initQueueDb | error while initializing the queue db, Error: ', error);
    }
  }

  /**
   * Called by a reducer when a driver signs in or, without an id, when he signs out. Must therefore dispatch nothing at
   * once.
   */
  async setUserId(userId?: DriverId, account?: string): Promise<void> {
    const isOther = !isSameDriver(userId, this.userId);
    if (isOther) {
      this.mustLookAgain = true;
      this.session += 1;
    }
    this.userId = userId;
    this.account = account;
    logInfo('BFFClient | setUserId | setting user id: ', userId);
    this.setConnectionState(idle, true);
    if (userId === undefined) return;
    await this.opening;
    if (!this.ready) return;
    try {
      const db = await this.queue.open();
      if (account) await this.queue.takeOverOwn(userId, account);
      const { rowsAffected } = await deleteMessagesOfPreviousUsers(db, userId, maxTimeToWaitForDriver);
      if (rowsAffected > 0) {
        logger.warn(
          LogFeatures.COMMUNICATION,
          'BFFClient | setUserId | messages deleted from previous users: ',
          rowsAffected,
        );
      }
      if (isOther) await this.retryAll();
      const areWaiting = await this.areThereMessagesInTheQueue();
      if (isOther) this.setHasDueMessages(areWaiting);
      if (!areWaiting && !this.isSaidToBeAway) return;
      if (areWaiting) logInfo('BFFClient | setUserId | messages found in queue, trying to send queue...');
      this.sendQueue().catch((error) => {
        if (isAlreadySending(error)) this.mustLookAgain = true;
        else logError('BFFClient | setUserId | error while sending queue: ', error);
      });
    } catch (error) {
      logError('BFFClient | setUserId | error while setting user id: ', error);
    }
  }

  /** Whether the screens show that the backend is away. A drain corrects that, even one without requests to send. */
  private get isSaidToBeAway(): boolean {
    return this.store?.getState().bffReducer.connectionState === noBFFConnection;
  }

  /** `fromSlice`: called by the reducer, so that the store already has the change. */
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
    if (state === noBFFConnection) this.planNextTry();
    if (state !== idle || previous === sending) return;
    logInfo('BFFClient | setConnectionState | try sending queue...');
    const isBack = previous === noNetworkConnection;
    // The request under way may have died with the old network.
    if (isBack) this.mustLookAgain = true;
    this.startDrain(isBack);
  }

  setHasMessagesInQueue(flag: boolean): void {
    if (flag === this.hasMessagesInQueue) return;
    this.hasMessagesInQueue = flag;
    logInfo('BFFClient | setHasMessagesInQueue: ', flag);
    this.store?.dispatch(bffActions.setHasMessagesInQueue(flag));
  }

  private setHasDueMessages(flag: boolean): void {
    if (flag === this.store?.getState().bffReducer.hasDueMessages) return;
    this.store?.dispatch(bffActions.setHasDueMessages(flag));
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
    const isOnFleetPlatform = platformOf(state?.auth.selectedAppVersion) === 'fleet';
    // What he has written on the older platform before still goes out.
    if (isOnFleetPlatform && !fromQueue && message.route.includes(messagesRoute)) return undefined;
    // The app's first requests come while the queue is being opened.
    if (!this.ready) await this.opening;
    if (!this.ready) return Promise.reject('BFFClient is not yet initialized');
    const driver = this.userId;
    if (driver === undefined) return Promise.reject('not sending message because no user id');
    if (fromQueue) return this.exchange(message, () => this.requestAs(driver, message));
    if (this.messageTypesToQueue.has(message.messageType)) return this.sendThroughQueue(message, driver);
    return this.sendAtOnce(message, driver);
  }

  /** A request of the queue never goes out with the token of another driver than the one who wrote it. */
  private requestAs(driver: DriverId, message: BffMessage): Promise<HttpResponse> {
    return this.line.requestReport(message, () => {
      if (!isSameDriver(driver, this.userId))
        throw new Error('The driver changed before the request was sent');
    });
  }

  private async sendAtOnce(message: BffMessage, driver: DriverId): Promise<HttpResponse> {
    const { session } = this;
    // The answer is late even for the same driver after a new sign-in: a vehicle that he had given back can be his
    // again.
    const isOfLastSession = () => session !== this.session;
    const response = await this.exchange(message, async () => {
      const answer = await this.line.request(message, { isGivenUp: isOfLastSession });
      this.handToReceivers(message, answer, driver, isOfLastSession());
      return answer;
    });
    if (!retryOnErrors.includes(response.statusCode)) return response;
    this.setConnectionState(noBFFConnection);
    return Promise.reject('There are issues with the remote service, stop sending');
  }

  private async exchange(message: BffMessage, request: () => Promise<HttpResponse>): Promise<HttpResponse> {
    const { route, messageType, extraData, isRoutine } = message;
    try {
      const response = await request();
      if (!isRoutine || !isStatusOk(response.statusCode)) {
        logInfo(
          `BFFClient | Response: ${describeAnswer(response)}`,
          `, route: ${route}, messageType: ${messageType}, extraData: ${outlineOf(extraData)}`,
        );
      }
      return response;
    } catch (failure) {
      logError('BFFClient | error: ', failure);
      if (failure instanceof UnsendableError) throw failure;
      return Promise.reject(`Exception while posting data to ${route}, error: ${failureText(failure)}`);
    }
  }

  /**
   * Hands an answer to the receivers of its message type. A queued request counts as answered even when a receiver
   * fails on it. Without a response the receivers only hear that the answer takes longer.
   */
  private handToReceivers(
    message: BffMessage,
    response: HttpResponse | undefined,
    driver: DriverId,
    isOfLastSession: boolean,
    isQueued = false,
  ): void {
    const { messageType, extraData, vehicleId } = message;
    // While nobody is signed in, the receivers still get the answer, and end their waiting for it.
    const isOfLastDriver = this.userId !== undefined && !isSameDriver(driver, this.userId);
    const isLate = isOfLastSession || (vehicleId !== undefined && vehicleId !== this.vehicleId);
    for (const receiver of this.responseReceivers) {
      if (!receiver.getMessageTypes().includes(messageType)) continue;
      try {
        if (!response) receiver.parseDelay?.(messageType, extraData);
        else if (isLate && receiver.parseLate) receiver.parseLate(messageType, extraData);
        // The answer to a question of the last driver must not be shown to the next one.
        else if (isQueued || !isOfLastDriver) receiver.parseMessage(messageType, response, extraData);
      } catch (error) {
        if (!isQueued) throw error;
        logError(`BFFClient | ${receiver.name} failed on the answer to ${messageType}: `, error);
      }
    }
  }

  /** The id of the driver's vehicle, on either platform. */
  private get vehicleId(): string | undefined {
    const { auth, linkVehicleReducer } = this.store?.getState() ?? {};
    const id = auth?.vehicle?.id ?? (linkVehicleReducer?.selectedVehicle || undefined)?.assetId;
    return id === undefined ? undefined : String(id);
  }

  private async sendThroughQueue(message: BffMessage, driver: DriverId): Promise<HttpResponse | undefined> {
    const row = rowOf(message, driver, this.account);
    // Waits only when there is something to wait for: the request has to join the step that is open now.
    if (this.queue.holdsAnyOf(driver)) await this.queue.storeHeld();
    if (
      (!this.queue.holdsAnyOf(driver) || message.isKeptBySender) &&
      (await this.insertMessageInQueueDb(message)) !== undefined
    )
      return this.sendWhatWaits();
    if (message.isKeptBySender) {
      const { outcome, answer } = await this.deliver(row);
      if (outcome !== 'later') return answer;
      throw 'not sending message because the backend does not take it yet';
    }
    // Sent past the queue, the request could overtake an earlier one that it builds on.
    this.queue.hold(row);
    this.noteNewRequest(driver);
    return this.sendWhatWaits();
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
      if (isAlreadySending(error)) this.mustLookAgain = true;
      logInfo(
        state === idle
          ? '| BFFClient send messageQueue returned error: '
          : 'BFFClient | sendMessage | error from sendQueue: ',
        error,
      );
    });
  }

  /** Resolves with the id of the new row, or with nothing when the message is not in the queue. */
  async insertMessageInQueueDb(message: BffMessage): Promise<number | undefined> {
    const { messageType } = message;
    const { userId } = this;
    if (!this.messageTypesToQueue.has(messageType) || userId === undefined) return undefined;
    const isOfStep = steps.isOpen && this.messageTypesToQueue.get(messageType) && !message.isKeptBySender;
    const row = { ...rowOf(message, userId, this.account), isOfStep: isOfStep ? 1 : null } as const;
    const write = () => this.queue.insert(row);
    const keep = async (id: number) => detachFromStep(await this.queue.open(), id);
    let insertId: number;
    try {
      insertId = await (isOfStep ? steps.addRequest(write, keep) : write());
    } catch (error) {
      logError('BFFClient | insertMessageIntoQueue | Error while inserting message in queue', error);
      await makeRoom(error);
      return undefined;
    }
    this.noteNewRequest(userId);
    logInfo(
      `BFFClient | insertMessageIntoQueue | message of type ${messageType} has been queued added to the queue, queueId: `,
      insertId,
    );
    return insertId;
  }

  private noteNewRequest(driver: DriverId): void {
    if (!isSameDriver(driver, this.userId)) return;
    this.mustLookAgain = true;
    this.setHasMessagesInQueue(true);
    this.setHasDueMessages(true);
  }

  /**
   * Starts a drain, which sends all that is due. Resolves when its first batch is done; the others follow on their own.
   */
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
    this.mustLookAgain = false;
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

  /** Sends one batch and starts the next. */
  async sendQueueBatch(): Promise<void> {
    try {
      if (!(await this.sendNextRows())) return;
    } catch (error) {
      logError('BFFClient | sendQueueBatch | error occurred while sending batch: ', error);
      this.endDrain(noBFFConnection);
      return;
    }
    this.sendQueueBatch().catch((error) => logError('BFFClient | sendQueueBatch | error: ', error));
  }

  /** Resolves with whether the drain goes on. */
  private async sendNextRows(): Promise<boolean> {
    const onLogout = bffConnectionStates.isSendingQueueRequestOnLogout;
    if (onLogout) await this.getTotalCountOfMessageInQueue();
    const driver = this.userId;
    if (driver === undefined || this.connectionState === noNetworkConnection) return this.endDrain(idle);
    this.setConnectionState(sending);
    // After the clock was set back, requests that are set aside would wait for too long.
    const now = Date.now();
    if (now < this.lastLook) await this.retryAll();
    this.lastLook = now;
    this.mustLookAgain = false;
    const rows = await this.queue.getDue(driver);
    if (rows.length === 0) {
      const nextDueTime = await this.queue.getNextDueTime(driver, now);
      if (this.mustLookAgain || !isSameDriver(driver, this.userId)) return true;
      this.setHasMessagesInQueue(nextDueTime !== undefined);
      this.setHasDueMessages(false);
      logInfo('BFFClient | sendQueueBatch | All messages in queue have been sent');
      return this.endDrain(idle, nextDueTime);
    }
    // Rows that had been set aside are due again. Screens that wait for them see by the flag when they are through.
    this.setHasDueMessages(true);
    if (rows.some(({ isOfStep }) => isOfStep)) await steps.whenRequestsCount();
    const answeredIds: number[] = [];
    for (const row of rows) {
      if (!isSameDriver(driver, this.userId)) {
        logInfo(
          `BFFClient | sendQueueBatch | not sending message because different user, user id of the message: ${row.userId}, current user id: ${this.userId}`,
          ` Message type: ${row.type}`,
          ` Message id: ${row.id}`,
        );
        return true;
      }
      const outcome = await this.settle(row);
      logInfo(`BFFClient | sendQueueBatch | message ${row.id} (${row.type}): ${outcome}`);
      if (onLogout) this.store?.dispatch(ProfileActions.updateQueueProgress(outcome !== 'done'));
      // After a failure, others of the batch may have to wait as well.
      if (outcome === 'later') break;
      if (outcome !== 'never') answeredIds.push(row.id);
    }
    logInfo('BFFClient | sendQueueBatch | sent message ids: ', answeredIds.join(','));
    // A sign-out starts each batch itself, unless the driver has stopped waiting for that meanwhile.
    const isOver = onLogout && bffConnectionStates.isSendingQueueRequestOnLogout;
    return isOver ? this.endDrain(idle, Date.now() + bffTimes.nextTryAfter) : true;
  }

  private endDrain(state: typeof idle | typeof noBFFConnection, nextDueTime?: number): false {
    this.isDraining = false;
    this.queue.noteNothingUnderWay();
    // While the drain took its last look, another request may have failed to reach the backend.
    if (state !== idle || this.connectionState === sending) this.setConnectionState(state);
    this.planNextTry(nextDueTime);
    if (state !== idle && this.mustLookAgain) this.startDrain();
    return false;
  }

  /**
   * Plans the next drain: after the last request of the driver's day no other would start one. While the backend is
   * away a drain is planned even with nothing to send, since screens wait for the backend to be back.
   */
  private planNextTry(dueTime?: number): void {
    clearTimeout(this.nextTry);
    const isAway = this.connectionState === noBFFConnection;
    const time = isAway ? Date.now() + bffTimes.nextTryAfter : dueTime;
    if (time !== undefined) this.nextTry = setTimeout(() => this.startDrain(), time - Date.now());
  }

  /** Does nothing when a drain runs or cannot run. Each event that makes a drain possible again also starts one. */
  private async startDrain(retriesAll = false): Promise<void> {
    // Awaited even when the queue is open: a reducer may be running, and the store can be neither read nor changed
    // until it is done.
    await this.opening;
    const isPossible =
      this.ready && this.userId !== undefined && this.connectionState !== noNetworkConnection;
    if (!isPossible) return;
    try {
      // A failure must not stop the drain: requests that are held in memory need no database.
      if (retriesAll)
        await this.retryAll().catch((error) => logError('BFFClient | retryAll | error: ', error));
      if (!this.isDraining) await this.sendQueue();
    } catch (error) {
      logError('BFFClient | setConnectionState: error returned from sendQueue: ', error);
    }
  }

  /** Makes all requests due that were set aside. */
  async retryAll(): Promise<void> {
    if (this.userId === undefined) return;
    const { rowsAffected } = await makeAllDue(await this.queue.open(), this.userId);
    if (rowsAffected === 0) return;
    this.mustLookAgain = true;
    this.setHasDueMessages(true);
  }

  /** Sends a row of the queue and notes what becomes of it. Rejects when the drain has to stop. */
  private async settle(row: QueuedRequest): Promise<Outcome> {
    // The request was written for an earlier environment, which may be gone for good.
    const isForOther = !this.getDriverBFF(row).startsWith(this.baseUrl());
    const begun = Date.now();
    const triedBefore = isForOther ? 0 : failingFor(row);
    const triedFor = () => triedBefore + awakeSince(begun);
    const hasFailed = isForOther || Boolean(row.dueAt) || (await this.queue.isKindFailing(row));
    let outcome: Outcome;
    try {
      outcome = canBeSent(row)
        ? (await this.deliver(row, triedBefore, hasFailed ? 1 : numberOfRetries)).outcome
        : 'never';
    } catch (failure) {
      if (!isSameDriver(row.userId, this.userId)) return 'later';
      // Whatever has taken the time: the others must not wait any longer.
      const isStuck = isForOther || triedBefore + Date.now() - begun > bffTimes.answerLimit;
      if (failure instanceof UnsendableError) outcome = 'never';
      else if (isStuck && (await this.isBackendThere())) outcome = 'later';
      else {
        await this.queue.setAside(row, triedFor(), row.dueAt);
        throw failure;
      }
    }
    if (outcome === 'never') await this.queue.takeOut(row);
    else if (outcome !== 'later') await this.queue.delete(row);
    else {
      const dueAt = Date.now() + (isForOther ? anHour : pauseAfter(triedFor()));
      if (isForOther) await setOthersAside(await this.queue.open(), row.userId, this.baseUrl(), dueAt);
      await this.queue.setAside(row, triedFor(), dueAt);
    }
    return outcome;
  }

  /**
   * Sends a request that must not be lost, and tells what becomes of it. Rejects when there is no answer, or when the
   * backend is away.
   */
  private async deliver(
    row: QueuedRequest,
    triedFor = 0,
    tries = numberOfRetries,
  ): Promise<{ outcome: Outcome; answer?: HttpResponse }> {
    const message = messageFromQueue(row);
    for (let attempt = 0; ; attempt += 1) {
      const answer = (await this.sendMessage(message, true))!;
      if (bffConnectionStates.isSendingQueueRequestOnLogout) {
        logger.info(LogFeatures.SIGNOUT, 'Signout | response for request call ', answer?.statusCode);
      }
      const { statusCode } = answer;
      const outcome = outcomeOf(answer, triedFor);
      const isDecided = outcome === 'done' || outcome === 'refused';
      if (!isDecided && !(await this.isBackendThere())) {
        const isKnown = staysInQueue(statusCode);
        this.handToReceivers(
          message,
          isKnown ? answer : new HttpResponse(serviceUnavailable_503),
          row.userId,
          !isSameDriver(row.userId, this.userId),
          true,
        );
        throw new Error('There are issues with the remote service, stop sending');
      }
      if (outcome !== 'later') {
        this.handToReceivers(
          message,
          isDecided ? answer : new HttpResponse(internalServerError_500),
          row.userId,
          !isSameDriver(row.userId, this.userId),
          true,
        );
        return { outcome, answer };
      }
      if (attempt === 0) this.handToReceivers(message, undefined, row.userId, false, true);
      // When a gateway has answered without its backend, `BackendLine` has repeated the request already.
      if (attempt + 1 >= tries || retryOnErrors.includes(statusCode)) return { outcome, answer };
      await new Promise((resolve) => setTimeout(resolve, waitAfter(attempt)));
    }
  }

  /** Asks the backend itself. Without a token nothing can be sent to it, so it counts as away then, too. */
  private async isBackendThere(): Promise<boolean> {
    try {
      await this.line.getTokenCallBack?.();
      return await this.checkStatus();
    } catch {
      return false;
    }
  }

  checkStatus(): Promise<true> {
    return this.line.checkStatus(this.baseUrl());
  }

  /** Resolves with whether all that waits outlives the app. On a full disk some of it is in memory only. */
  storeAll(): Promise<boolean> {
    return this.queue.storeHeld();
  }

  /** Counts the waiting requests, for the progress that the sign-out shows. */
  async getTotalCountOfMessageInQueue(): Promise<void> {
    if (this.userId === undefined) return;
    const count = await this.queue.count(this.userId);
    logger.info(LogFeatures.SIGNOUT, 'Signout | queueRequest total count .', count);
    this.store?.dispatch(ProfileActions.updateRequestCount(count));
  }

  /** Whether a request of this type waits for the current driver. Reads no bodies, which can hold many pictures. */
  async isWaiting(messageType: string): Promise<boolean> {
    return this.userId !== undefined && (await this.queue.count(this.userId, messageType)) > 0;
  }

  /**
   * The `extraData` of the current driver's waiting requests of these types, or of all drivers'. Reads no bodies either.
   */
  async getWaitingContexts(messageTypes: readonly string[], ofAllDrivers = false): Promise<unknown[]> {
    if (this.userId === undefined) return [];
    const contexts = await this.queue.getContexts(messageTypes, ofAllDrivers ? undefined : this.userId);
    return contexts.map((text) => JSON.parse(text));
  }

  /** Whether a request of the current driver with one of these ids waits. */
  async isInQueue(...requestIds: string[]): Promise<boolean> {
    return this.userId !== undefined && this.queue.hasAnyOf(this.userId, requestIds);
  }

  /** The current driver's requests that wait, oldest first. */
  async getAllMessages(): Promise<QueuedRequests> {
    const rows = await this.queue.getAll(this.userId);
    return Object.assign(rows, { item: (index: number) => rows[index] });
  }
}

/**
 * Milliseconds for which the backend has been failing on the request. The time for which the app was closed does not
 * count: a request that failed on Friday evening is not given up on Monday morning.
 */
function failingFor({ dueAt, failingSince: since }: QueuedRequest): number {
  const now = Date.now();
  return !since || since > now || now - (dueAt ?? since) > anHour ? 0 : now - since;
}

/** Milliseconds since the beginning of a try. None of them count when the phone has slept in the middle of it. */
function awakeSince(begun: number): number {
  const time = Date.now() - begun;
  return time < anHour ? time : 0;
}

/** Milliseconds until the next try; grows with the time for which the backend has been failing. */
const pauseAfter = (time: number): number =>
  Math.min(bffTimes.nextTryOfFailed, Math.max(bffTimes.nextTryAfter, time));

/** The one client of the process. */
export const BFFClient = new DriverBFFClient();
