import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { persistor, store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { getDistance } from '@/core/utils/getDistance';
import {
  calculateBearing,
  calculateSpeed,
  checkLocationAccurate,
  locationSpeedToKph,
} from '@/core/utils/movement';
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
import type { DriveStateState } from '../state/driveStateReducer';
import { DriveStateModule, knownState, longestGap } from './DriveStateModule';
import { odometer } from './odometer';
import { clockChange, readClock } from './phoneClock';

const toKph = (metresPerSecond: number) => Math.max(0, locationSpeedToKph(metresPerSecond));

const {
  DRIVING,
  DRIVING_MIN_SPEED,
  MAX_SPEED,
  MIN_TIME,
  ROLLING_MIN_SPEED,
  STANDSTILL,
  STOPPING,
  TRACK_NOTIFICATION_TITLE,
  trackConfig,
} = trackingConstants;

/** Metres. A position with a larger error does not come from satellites. */
const reachOfSatellites = 30;

/** In km/h. A place that only a faster one could have reached is wrong. */
const fastestTruck = 200;

/** Milliseconds that held-back positions need to reach the app once it is open. */
const arrival = 3000;

type Request = 'initial' | 'starting' | 'stopping';

/** Tracks the vehicle's positions, even while no screen is open. */
class Tracking {
  /** The last request to this module. Earlier ones no longer count. */
  private trackingState: Request = 'initial';
  private options: TrackingOptions = {
    interval: 5000,
    notificationTitle: TRACK_NOTIFICATION_TITLE,
    notificationText: '',
  };
  private lastRequest: Promise<void> = Promise.resolve();
  private lastLocation: Promise<void> = Promise.resolve();
  private gapTimer?: ReturnType<typeof setTimeout>;

  startTracking(): void {
    logger.info(LogFeatures.LOCATIONS, 'TrackingModule | Start Tracking');
    this.trackingState = 'starting';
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
    clearTimeout(this.gapTimer);
    void this.request(async () => {
      if (this.trackingState === 'stopping') await stopBackgroundLocation();
      else await this.logIgnored('stop');
    });
  }

  /** Processes one position after the other, since many can arrive at once. Resolves when this one is processed. */
  setNewLocation(position: Position): Promise<void> {
    this.lastLocation = this.lastLocation.then(() => this.updateConfig(position));
    return this.lastLocation;
  }

  /** Processes the position. The new drive state decides how often the next positions are needed. */
  private async updateConfig(position: Position): Promise<void> {
    let isChanged = false;
    const { location } = store.getState().driveState;
    try {
      isChanged = await processPosition(position);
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

  private awaitPosition(gap = longestGap): void {
    clearTimeout(this.gapTimer);
    this.gapTimer = setTimeout(() => {
      this.lastLocation = this.lastLocation.then(losePosition).catch((error: unknown) => {
        logger.error(LogFeatures.DRIVESTATE, 'TrackingModule | position lost: ', failureText(error));
      });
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
    this.lastRequest = this.lastRequest
      .then(step)
      .catch((error: unknown) =>
        logger.error(LogFeatures.LOCATIONS, 'TrackingModule | request failed: ', failureText(error)),
      );
    return this.lastRequest;
  }

  private async logIgnored(what: 'start' | 'stop'): Promise<void> {
    const status = { isRunning: await isBackgroundLocationRunning() };
    const message = `TrackingModule | Ignoring ${what} - state: `;
    logger.warn(LogFeatures.LOCATIONS, message, status, this.trackingState);
  }
}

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
  const previous = store.getState().driveState;
  const settled = settlePosition({ ...position, time }, isLate, previous);
  if (!settled) return false;
  const sample = { ...settled, clock };
  // In a process without screens the database is not open yet.
  await store.dispatch(activityActionThunks.initActivityDb());
  // The positions of a standing vehicle differ a little, and that distance does not count.
  if (previous.location && sample.speed > 0) await odometer.add(previous.location, sample);
  await store.dispatch(driveStateActions.insertLocation(sample));
  for (let { state, stateLocation } = previous; ; ) {
    const result = await DriveStateModule.GetDriveState({ ...previous, state, stateLocation }, sample);
    if (!result) break;
    await DriverActivityModule.setDriveState(result);
    if (!result.location || result.location.time >= sample.time) break;
    // The result was an earlier change that was missed. The position may bring another one after it.
    ({ state, location: stateLocation } = result);
  }
  // Saved at once: the system may end an app that is out of sight right after this position.
  const isChanged = store.getState().driveState.state !== previous.state;
  if (isChanged || currentAppState() !== 'active') await persistor.flush();
  return isChanged;
}

/**
 * Called when no position has come for too long. A vehicle that was stopping or rolling counts as standing. One that
 * was driving counts as stopping: the driver can choose an activity again, and the next position shows what it has
 * done.
 */
async function losePosition(): Promise<void> {
  const slice = store.getState().driveState;
  const location = slice.location as LocationSample | undefined;
  const state = knownState(slice);
  if (!location || state === STANDSTILL) return;
  if (state === STOPPING) await DriverActivityModule.setDriveState({ state: STANDSTILL, location });
  else {
    const lost = { state: state === DRIVING ? STOPPING : STANDSTILL, location };
    await store.dispatch(driveStateActions.setDriveState(lost));
  }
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

/** The sample for a position of the phone, or nothing when the position has no news. */
function settlePosition(
  position: Position,
  isLate: boolean,
  slice: DriveStateState,
): LocationSample | undefined {
  const { location: previous } = slice;
  const { id, time, speed, altitude = 0, bearing = 0 } = position;
  if (!previous) {
    // The speed of an old position says nothing about now.
    return { ...position, altitude, bearing, speed: isLate ? 0 : toKph(Math.trunc(speed ?? 0)) };
  }
  if (previous.id === id && previous.time === time) return undefined;
  // The phone may give an old position, from before the last one.
  if (isLate && time < (previous.time ?? 0)) return previous as LocationSample;
  if (!checkLocationAccurate(position)) {
    // Neither the place nor the speed can be used.
    if (speed === undefined) return undefined;
    const sample = { ...previous, time, speed: toKph(speed) };
    logger.info(LogFeatures.CURRENT_SPEED, `Inaccurate position, speed: ${sample.speed} km/h`);
    return sample;
  }
  const kph = speed === undefined ? speedOfWay(slice, position) : toKph(speed);
  if (kph === undefined) return undefined;
  return {
    ...position,
    altitude,
    bearing: position.bearing ?? calculateBearing(previous, position),
    speed: kph,
  };
}

/**
 * The speed from the distance between positions. Browsers seldom know the speed, and phones do not while they locate
 * themselves by Wi-Fi. A single position may be wrong by a street, so only a vehicle that moves on in the same
 * direction counts as moving. Undefined when the positions are too inexact or too wrong to tell.
 */
function speedOfWay(
  { state, location: previous, lastLocations }: DriveStateState,
  position: Position,
): number | undefined {
  const reach = Math.max(position.accuracy ?? 0, previous?.accuracy ?? 0);
  // Not by the time: the clock may have been changed since then.
  const before = lastLocations.findLast(({ id }) => id !== previous?.id);
  if (!previous || !before) return 0;
  const last = { ...previous, time: previous.time ?? 0 };
  const step = getDistance(previous, position);
  // With an exact position, too short a step means that the vehicle stands.
  const mayHaveGone =
    reach > reachOfSatellites && toKph((reach * 1000) / (position.time - last.time)) > DRIVING_MIN_SPEED;
  if (step <= reach) return mayHaveGone ? undefined : 0;
  const speed = calculateSpeed(last, position);
  if (speed > fastestTruck) return undefined;
  const way = getDistance(before, previous);
  const wasMoving = way > reach && calculateSpeed(before, last) > MAX_SPEED;
  if (!wasMoving || getDistance(before, position) <= way) return 0;
  // Whether a standing vehicle drives off, only the next position can prove.
  return state === STANDSTILL ? Math.min(speed, ROLLING_MIN_SPEED) : speed;
}
