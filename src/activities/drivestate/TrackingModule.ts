import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { persistor, store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { checkLocationAccurate } from '@/core/utils/movement';
import { takeTurns } from '@/core/utils/promises';
import { currentAppState } from '@/platform/lifecycle/appState';
import {
  isBackgroundLocationRunning,
  type Position,
  startBackgroundLocation,
  stopBackgroundLocation,
  type TrackingOptions,
} from '@/platform/location/backgroundLocation';
import { DriverActivityModule } from '../DriverActivityModule';
import type { LocationSample } from '../data/LocationSample';
import { activityActionThunks } from '../state/activityActionThunks';
import { driveStateActions } from '../state/driveStateActions';
import { type DriveStateState, driveStateActionTypes } from '../state/driveStateReducer';
import { DriveStateModule, intervalOf } from './DriveStateModule';
import { longestGap, missedChanges, unseenStop } from './missedChanges';
import { odometer } from './odometer';
import { clockChange, readClock, wasRemembered } from './phoneClock';
import { readPosition } from './readPosition';

const { DRIVING, MIN_TIME, ROLLING, STOPPING, TRACK_NOTIFICATION_TITLE, trackConfig } = trackingConstants;

/** Milliseconds that held-back positions need to reach the app once it is open, and the next one after each. */
const arrival = 3000;

/** Milliseconds for which a driver waits at most until they are read. */
const patience = 6000;

/**
 * Milliseconds between two positions until the drive state first changes. Where the phone's clock is ahead, the first
 * one may be old, and only the second shows that the vehicle moves.
 */
const firstInterval = 5000;

type Request = 'initial' | 'starting' | 'stopping';

/** Tracks the vehicle's positions, even while no screen is open. */
class Tracking {
  /** The last request to this module. Earlier ones no longer count. */
  private trackingState: Request = 'initial';
  private options: TrackingOptions = {
    interval: firstInterval,
    notificationTitle: TRACK_NOTIFICATION_TITLE,
    notificationText: '',
  };
  private readonly inRequestTurn = takeTurns();
  private readonly inTurn = takeTurns();
  private gapTimer?: ReturnType<typeof setTimeout>;
  /** When the last position has reached the app, or the tracking was started. */
  private lastArrival = 0;
  private looks = 0;
  private readonly lookListeners = new Set<() => void>();

  startTracking(): void {
    logger.info(LogFeatures.LOCATIONS, 'TrackingModule | Start Tracking');
    this.trackingState = 'starting';
    this.lastArrival = Date.now();
    void stateRestored().then(() => {
      // The last position can be from an earlier run. Those that Android has held back since then arrive in a moment.
      const { time } = store.getState().driveState.location ?? {};
      const age = Math.max(0, Date.now() - (time ?? 0));
      if (time) this.awaitPosition(Math.max(arrival, longestGap - age));
    });
    void this.request(async () => {
      // Started again even if it runs: tracking from the background, or from an earlier process, has no foreground
      // service.
      if (this.trackingState === 'starting') await startBackgroundLocation(this.options);
      else await this.logIgnored('start');
    });
  }

  stopTracking(): void {
    this.trackingState = 'stopping';
    this.options = { ...this.options, interval: firstInterval };
    clearTimeout(this.gapTimer);
    void this.request(async () => {
      if (this.trackingState === 'stopping') await stopBackgroundLocation();
      else await this.logIgnored('stop');
    });
  }

  /** Processes one position after the other, since many can arrive at once. Resolves when this one is processed. */
  setNewLocation(position: Position): Promise<void> {
    this.lastArrival = Date.now();
    return this.inTurn(() => this.updateConfig(() => processPosition(position)));
  }

  /** Processes a position. The new drive state decides how often the next positions are needed. */
  private async updateConfig(process: () => Promise<boolean>): Promise<void> {
    let isChanged = false;
    const { location } = store.getState().driveState;
    try {
      isChanged = await process();
      // A position without news does not count: the wait for the next one goes on.
      if (store.getState().driveState.location !== location) this.awaitPosition();
    } catch (error) {
      logger.info(LogFeatures.DRIVESTATE, ' TrackingModule | setDriveState | exception ', failureText(error));
    }
    const { interval } = trackConfig;
    if (!isChanged || interval === this.options.interval) return;
    logger.info(
      LogFeatures.LOCATIONS,
      'TrackingModule | Requested update interval changed, so reconfiguring to: ',
      interval,
    );
    await this.setConfigure({ ...this.options, interval });
  }

  /**
   * To be awaited before the driver begins work or ends his shift, which he does in a standing vehicle. Registers what
   * it has done since it was last seen, also by positions that Android has held back. Gives up after some seconds.
   */
  vehicleStands(): Promise<void> | undefined {
    const time = Date.now();
    const isSeen = () => Date.now() - (store.getState().driveState.location?.time ?? time) < MIN_TIME;
    if (isSeen()) return undefined;
    const isArriving = () => Date.now() - this.lastArrival < arrival;
    const look = async () => {
      while (!isSeen() && isArriving()) await pause(50);
      await this.inTurn(() => this.updateConfig(() => stand(time)));
    };
    const end = Promise.race([look(), pause(patience)]);
    // Otherwise it only takes a moment, and the screen would flash.
    if (!isArriving()) return end;
    this.countLook(1);
    return end.finally(() => this.countLook(-1));
  }

  /** Whether a driver waits for the positions of his last drive. */
  readonly isLooking = (): boolean => this.looks > 0;

  /** The listener is called when `isLooking` may have changed. Gives the function that ends that. */
  readonly onLook = (listener: () => void): (() => void) => {
    this.lookListeners.add(listener);
    return () => this.lookListeners.delete(listener);
  };

  private countLook(change: 1 | -1): void {
    this.looks += change;
    for (const listener of this.lookListeners) listener();
  }

  /** After a time without positions the vehicle may have stopped. Only the next place shows what it has done. */
  private awaitPosition(gap = longestGap): void {
    clearTimeout(this.gapTimer);
    this.gapTimer = setTimeout(() => {
      void this.inTurn(async () => store.dispatch({ type: driveStateActionTypes.positionLost }));
    }, gap);
  }

  private setConfigure(options: TrackingOptions): Promise<void> {
    this.options = options;
    return this.request(async () => {
      // The driver may have signed out meanwhile.
      if (this.trackingState !== 'stopping') await startBackgroundLocation(this.options);
    });
  }

  private request(step: () => Promise<void>): Promise<void> {
    return this.inRequestTurn(step).catch((error: unknown) =>
      logger.error(LogFeatures.LOCATIONS, 'TrackingModule | request failed: ', failureText(error)),
    );
  }

  private async logIgnored(what: 'start' | 'stop'): Promise<void> {
    const status = { isRunning: await isBackgroundLocationRunning() };
    const message = `TrackingModule | Ignoring ${what} - state: `;
    logger.warn(LogFeatures.LOCATIONS, message, status, this.trackingState);
  }
}

const pause = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** One for the whole run of the app. */
export const TrackingModule = new Tracking();

/** Resolves with whether the drive state has changed. */
async function processPosition(position: Position): Promise<boolean> {
  await stateRestored();
  const { location: last } = store.getState().driveState;
  // Some native layers give the time as a text.
  const measured = Number.parseInt(String(position.time), 10);
  const { lead = 0 } = position;
  const clock = readClock(measured, lead, last?.clock);
  const { error = 0 } = clock;
  // All times of the driver's day are those of the phone's clock, so the position gets that time too.
  const time = measured + error;
  const isLate = lead - error > MIN_TIME;
  const forward = clockChange(last, clock, time, isLate);
  if (forward) store.dispatch(driveStateActions.changeClock(clock, forward));
  // A place that the phone remembers from before the shift says nothing about the way of this vehicle.
  const seen = store.getState().driveState;
  const previous = wasRemembered(last?.clock, clock) ? { ...seen, location: undefined } : seen;
  const settled = readPosition({ ...position, time }, isLate, previous);
  if (!settled) {
    if (!checkLocationAccurate(position)) await keepRoughPlace({ ...position, time });
    return false;
  }
  const sample = { ...settled, clock };
  // In a process without screens the database is not open yet.
  await store.dispatch(activityActionThunks.initActivityDb());
  // The positions of a standing vehicle differ a little, and that distance does not count.
  if (previous.location && sample.speed > 0) await odometer.add(previous.location, sample);
  await store.dispatch(driveStateActions.insertLocation(sample));
  return follow(sample, previous.location);
}

/**
 * Registers each change of the drive state since the vehicle was at `location`, up to this sample. Resolves with whether
 * there was one.
 */
async function follow(sample: LocationSample, location: DriveStateState['location']): Promise<boolean> {
  const { state } = store.getState().driveState;
  const before = () => ({ ...store.getState().driveState, location });
  for (const change of missedChanges(before(), sample)) {
    trackConfig.interval = intervalOf(change.state);
    await DriverActivityModule.setDriveState(change);
  }
  const change = await DriveStateModule.GetDriveState(before(), sample);
  if (change) await DriverActivityModule.setDriveState(change);
  const isChanged = store.getState().driveState.state !== state;
  await save(isChanged);
  return isChanged;
}

/** Saves at once: the system may end an app that is out of sight right after a position. */
async function save(isChanged = false): Promise<void> {
  if (isChanged || currentAppState() !== 'active') await persistor.flush();
}

/** Until the next exact place, only a rough one tells whether the vehicle has left the last. */
async function keepRoughPlace({ time, latitude, longitude, accuracy }: Position): Promise<void> {
  const payload = { time, latitude, longitude, accuracy };
  store.dispatch({ type: driveStateActionTypes.setRoughPlace, payload });
  await save();
}

/**
 * Follows a vehicle that stands at this time. On a ferry it is no longer at its last place, so that the next one is
 * compared with the time at which it was there. The way from there tells no speed, since the vehicle has stood on it.
 */
async function stand(time: number): Promise<boolean> {
  const { location: seen, roughPlace } = store.getState().driveState;
  const last = seen as LocationSample | undefined;
  if (!last || last.time >= time) return false;
  const stop = unseenStop(last, roughPlace, time);
  const location = { ...last, speed: stop ? 0 : last.speed, places: [] };
  store.dispatch({
    type: driveStateActionTypes.setLocation,
    payload: { location, savePositionInHistory: false },
  });
  if (stop) return follow(stop, last);
  const { state } = store.getState().driveState;
  // It has driven on until now. Otherwise the next position would show that drive, and the work would end with it.
  if (state === ROLLING || state === STOPPING)
    await DriverActivityModule.setDriveState({ state: DRIVING, location: last });
  store.dispatch({ type: driveStateActionTypes.positionLost });
  return false;
}

/** Waits for the saved state: it has the drive state of the last run, and would overwrite a newer one. */
async function stateRestored(): Promise<void> {
  if (store.getState()._persist.rehydrated) return;
  await new Promise<void>((resolve) => {
    const stop = persistor.subscribe(() => {
      stop();
      resolve();
    });
  });
}
