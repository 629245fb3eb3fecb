import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';
import type { DriveStateState } from '../state/driveStateReducer';
import { odometer } from './odometer';

const {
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

/** Slow positions since the vehicle began to roll; there may be faster ones between them. */
let lowSpeedCount = 0;
let rollingEntryOdometer: string | undefined = '0';

/** Finds from the positions whether the vehicle drives. */
export const DriveStateModule = {
  /**
   * `previous` is the drive state before the sample. Completes the sample with what it means, and gives a result when
   * the state has changed or its place has become known.
   */
  async GetDriveState(
    previous: DriveStateState,
    sample: LocationSample,
  ): Promise<DriveStateResult | undefined> {
    if (previous.state !== ROLLING) lowSpeedCount = 0;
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
    trackConfig.interval = state === STANDSTILL ? trackConfig.normalInterval : trackConfig.fastInterval;
    return { state, location: sample };
  },
};

async function nextState(previous: DriveStateState, sample: LocationSample): Promise<string> {
  const { speed } = sample;
  switch (previous.state) {
    case STANDSTILL:
      if (speed >= DRIVING_MIN_SPEED && (await mileage()) >= DRIVING_MILEAGE) return DRIVING;
      if (!(speed >= ROLLING_MIN_SPEED)) return STANDSTILL;
      rollingEntryOdometer = await odometer.read();
      return ROLLING;
    case ROLLING:
      if (await isDrivingProven(previous, sample)) return DRIVING;
      if (speed < MAX_SPEED) lowSpeedCount += 1;
      if (lowSpeedCount < slowSamplesThatEndRolling) return ROLLING;
      lowSpeedCount = 0;
      return STANDSTILL;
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
  return time - location.time > MIN_TIME || (await mileage()) > DRIVING_MILEAGE;
}

/** A vehicle that only creeps on through the whole minute has come to a standstill, too. */
function detectStandstill({ stateLocation }: DriveStateState, sample: LocationSample): string {
  // Also long after the minute, when no positions came in between.
  if (sample.speed > DRIVING_MIN_SPEED) return DRIVING;
  // The phone's clock may have been set back since.
  const remaining = MIN_TIME - Math.abs(sample.time - (stateLocation?.time ?? 0));
  if (remaining <= 0) {
    sample.speed = 0;
    return STANDSTILL;
  }
  logger.debug(
    LogFeatures.DRIVESTATE,
    `DriveStateModule | STOPPING -> STANDSTILL in ${remaining / 1000} sec`,
  );
  return STOPPING;
}

/** Metres since the vehicle last began to roll. An unknown odometer proves nothing: every comparison is false. */
async function mileage(): Promise<number> {
  return toNumber(await odometer.read()) - toNumber(rollingEntryOdometer);
}

const toNumber = (text: string | undefined) => Number.parseInt(text ?? '', 10);

function logSample(sample: LocationSample, isChanged: boolean): void {
  const { time, latitude, longitude, speed, accuracy, bearing, driveState } = sample;
  const fields = [
    new Date(time).toISOString(),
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
