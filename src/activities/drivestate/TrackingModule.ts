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
import { DriveStateModule } from './DriveStateModule';
import { odometer } from './odometer';

const toKph = (metresPerSecond: number) => Math.max(0, locationSpeedToKph(metresPerSecond));

const { DRIVING, ROLLING, STANDSTILL, STOPPING, TRACK_NOTIFICATION_TITLE, trackConfig } = trackingConstants;

/** After five minutes without a position nobody knows whether the vehicle still drives. */
const longestGap = 5 * 60_000;

type Request = 'initial' | 'starting' | 'stopping';

/** Follows the vehicle, also while no screen is open. */
class Tracking {
  /** What was asked of this module last. Whoever asked before that is too late. */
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
      // The last position can be that of an earlier run.
      const { time } = store.getState().driveState.location ?? {};
      if (time) this.awaitPosition(longestGap - Math.max(0, Date.now() - time));
    });
    void this.request(async () => {
      // Tracking is started also when it runs: what was started in the background, or by an earlier process, has no
      // foreground service.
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

  /** One position after the other: they can arrive many at once. Resolves when all is done for this one. */
  setNewLocation(position: Position): Promise<void> {
    this.awaitPosition();
    this.lastLocation = this.lastLocation.then(() => this.updateConfig(position));
    return this.lastLocation;
  }

  /** What the vehicle does at the position decides how often the next ones are needed. */
  private async updateConfig(position: Position): Promise<void> {
    const before = trackConfig.interval;
    try {
      await processPosition(position);
    } catch (error) {
      logger.info(LogFeatures.DRIVESTATE, ' TrackingModule | setDriveState | exception ', failureText(error));
    }
    const { interval } = trackConfig;
    if (interval === before) return;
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
      // Nobody follows a driver who has signed out meanwhile.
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

async function processPosition(position: Position): Promise<void> {
  await stateRestored();
  const previous = store.getState().driveState;
  // The native layers bring times as text, too.
  const time = Number.parseInt(String(position.time), 10);
  const sample = settlePosition({ ...position, time }, previous.location);
  if (!sample) return;
  // A process without screens has not opened it yet.
  await store.dispatch(activityActionThunks.initActivityDb());
  if (previous.location) await odometer.add(previous.location, sample);
  await store.dispatch(driveStateActions.insertLocation(sample));
  const result = await DriveStateModule.GetDriveState(previous, sample);
  if (!result) return;
  await store.dispatch(driveStateActions.setDriveState(result));
  await DriverActivityModule.setDriveState(result);
  // The system may end the app as soon as this position is done, and the next run would begin the drive again.
  if (store.getState().driveState.state !== previous.state) await persistor.flush();
}

/**
 * The driver can say again what he does, on the deck of a ferry for example. What the next position shows the vehicle
 * doing began at the last one.
 */
async function losePosition(): Promise<void> {
  const { state, location } = store.getState().driveState;
  if (!location || (state !== DRIVING && state !== ROLLING)) return;
  const lost = { state: state === DRIVING ? STOPPING : STANDSTILL, location: location as LocationSample };
  await store.dispatch(driveStateActions.setDriveState(lost));
  await DriverActivityModule.losePosition(lost);
}

/** Until the saved state is back, the drive state is not that of the last run, and would be replaced by it. */
async function stateRestored(): Promise<void> {
  if (store.getState()._persist.rehydrated) return;
  await new Promise<void>((resolve) => {
    const stop = persistor.subscribe(() => {
      stop();
      resolve();
    });
  });
}

type LastLocation = DriveStateState['location'];

/** What a position of the phone says about the vehicle; nothing when it says nothing new. */
function settlePosition(position: Position, previous: LastLocation): LocationSample | undefined {
  const { id, time, speed = 0, altitude = 0, bearing = 0 } = position;
  if (!previous) return { ...position, altitude, bearing, speed: toKph(Math.trunc(speed)) };
  if (previous.id === id && previous.time === time) return undefined;
  if (!checkLocationAccurate(position)) {
    const sample = { ...previous, time, speed: toKph(speed) };
    logger.info(LogFeatures.CURRENT_SPEED, `Inaccurate position, speed: ${sample.speed} km/h`);
    return sample;
  }
  return {
    ...position,
    altitude,
    bearing: position.bearing ?? calculateBearing(previous, position),
    speed: position.speed === undefined ? speedBetween(previous, position) : toKph(speed),
  };
}

/** Browsers seldom know the speed. What the accuracy explains is no movement. */
function speedBetween(previous: NonNullable<LastLocation>, position: Position): number {
  const hasMoved = getDistance(previous, position) > (position.accuracy ?? 0);
  return hasMoved && previous.time ? calculateSpeed({ ...previous, time: previous.time }, position) : 0;
}
