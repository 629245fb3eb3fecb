import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { preferencesStore } from '@/platform/storage/preferencesStore';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';
import type { DriveStateState } from '../state/driveStateReducer';
import { toLoggedSample } from './loggedPlaces';
import { odometer } from './odometer';

const {
  DRIVER_PREFERENCE,
  DRIVING,
  DRIVING_MILEAGE,
  DRIVING_MIN_SPEED,
  MAX_SPEED,
  MIN_TIME,
  ROLLING,
  ROLLING_MIN_SPEED,
  STANDSTILL,
  STOPPING,
  trackConfig,
} = trackingConstants;
const slowSamplesThatEndRolling = 3;

/** Milliseconds between two positions. */
export const intervalOf = (state: string) =>
  state === STANDSTILL ? trackConfig.normalInterval : trackConfig.fastInterval;

/** Finds out from the positions whether the vehicle drives. */
export const DriveStateModule = {
  /**
   * Writes the new drive state into the sample. Resolves with a result when the state differs from `previous`, or when
   * its place has become known.
   */
  async GetDriveState(
    previous: DriveStateState,
    sample: LocationSample,
  ): Promise<DriveStateResult | undefined> {
    const state = await nextState(previous, sample);
    const isPlaceKnown = Boolean(previous.stateLocation?.latitude) || !sample.latitude;
    if (state !== STANDSTILL || !isPlaceKnown) sample.odometer = String(toNumber(await odometer.read()) || 0);
    sample.driveState = state;
    const isChanged = state !== previous.state;
    logSample(sample, isChanged);
    if (!isChanged && isPlaceKnown) {
      logger.debug(LogFeatures.DRIVESTATE, 'DriveStateModule | State remains same');
      return undefined;
    }
    trackConfig.interval = intervalOf(state);
    return { state, location: sample };
  },
};

async function nextState(previous: DriveStateState, sample: LocationSample): Promise<string> {
  const { speed } = sample;
  switch (previous.state) {
    case STANDSTILL:
      if (speed >= DRIVING_MIN_SPEED && (await mileage()) >= DRIVING_MILEAGE) return DRIVING;
      if (!(speed >= ROLLING_MIN_SPEED)) return STANDSTILL;
      await remember('rollingOdometer', (await odometer.read()) ?? '');
      await remember('slowSamples', '0');
      return ROLLING;
    case ROLLING: {
      if (await isDrivingProven(previous, sample)) return DRIVING;
      if (speed >= MAX_SPEED) return ROLLING;
      const slowSamples = (toNumber(await recall('slowSamples')) || 0) + 1;
      const isOver = slowSamples >= slowSamplesThatEndRolling;
      await remember('slowSamples', isOver ? '0' : String(slowSamples));
      return isOver ? STANDSTILL : ROLLING;
    }
    case DRIVING:
      return speed <= MAX_SPEED ? STOPPING : DRIVING;
    case STOPPING:
      return detectStandstill(previous, sample);
    default:
      return previous.state;
  }
}

async function isDrivingProven({ location }: DriveStateState, { speed, time }: LocationSample) {
  if (speed >= DRIVING_MIN_SPEED) return true;
  if (!location?.time) throw new Error('The vehicle rolls, but nobody knows where it was');
  // After a minute without positions, only a vehicle that is still moving counts as driving.
  const hasRolledOn = speed > MAX_SPEED && time - location.time > MIN_TIME;
  return hasRolledOn || (await mileage()) > DRIVING_MILEAGE;
}

/** A vehicle that only creeps for the whole minute has come to a standstill, too. */
function detectStandstill({ stateLocation }: DriveStateState, sample: LocationSample): string {
  const remaining = MIN_TIME - (sample.time - (stateLocation?.time ?? 0));
  if (remaining <= 0) {
    sample.speed = 0;
    return STANDSTILL;
  }
  logger.debug(
    LogFeatures.DRIVESTATE,
    `DriveStateModule | STOPPING -> STANDSTILL in ${remaining / 1000} sec`,
  );
  return sample.speed > DRIVING_MIN_SPEED ? DRIVING : STOPPING;
}

/** Metres since the vehicle last began to roll; NaN without an odometer, so that every comparison is false. */
async function mileage(): Promise<number> {
  return toNumber(await odometer.read()) - toNumber((await recall('rollingOdometer')) ?? '0');
}

/**
 * Notes about a vehicle that rolls: the odometer when it began to, and the number of slow positions since then. They
 * are stored, since the system may start the app anew for every position.
 */
type RollingNote = 'rollingOdometer' | 'slowSamples';
const recall = (note: RollingNote) => preferencesStore.getData(note, DRIVER_PREFERENCE);
const remember = (note: RollingNote, text: string) => preferencesStore.setData(note, text, DRIVER_PREFERENCE);

const toNumber = (text: string | undefined) => Number.parseInt(text ?? '', 10);

function logSample(sample: LocationSample, isChanged: boolean): void {
  const { latitude, longitude, speed, accuracy, bearing, driveState } = toLoggedSample(sample);
  const fields = [
    new Date(sample.time).toISOString(),
    latitude,
    longitude,
    speed,
    accuracy,
    bearing,
    sample.odometer,
    driveState,
    isChanged ? 'Changed' : 'Same',
  ];
  logger.info(LogFeatures.LOCATIONS, `LOCATIONS | ${fields.join(';')}`);
}
