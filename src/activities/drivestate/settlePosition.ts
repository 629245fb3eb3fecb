import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import { getDistance } from '../../core/utils/getDistance';
import {
  calculateBearing,
  calculateSpeed,
  checkLocationAccurate,
  locationSpeedToKph,
} from '../../core/utils/movement';
import type { Position } from '../../platform/backgroundLocation';
import type { LocationSample } from '../data/LocationSample';
import type { DriveStateState } from '../state/driveStateReducer';

type LastLocation = DriveStateState['location'];

/** What a position of the phone says about the vehicle; nothing when it has said so already. */
export function settlePosition(position: Position, previous: LastLocation): LocationSample | undefined {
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

const toKph = (metresPerSecond: number) => Math.max(0, locationSpeedToKph(metresPerSecond));

/** Browsers seldom know the speed. What the accuracy explains is no movement. */
function speedBetween(previous: NonNullable<LastLocation>, position: Position): number {
  const hasMoved = getDistance(previous, position) > (position.accuracy ?? 0);
  return hasMoved && previous.time ? calculateSpeed({ ...previous, time: previous.time }, position) : 0;
}
