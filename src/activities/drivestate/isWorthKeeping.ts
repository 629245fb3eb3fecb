import { trackingConstants } from '../../core/constants/trackingConstants';
import { getDistance } from '../../core/utils/getDistance';
import type { LocationSample } from '../data/LocationSample';

const { DRIVING, MAX_SPEED, ROLLING, STOPPING } = trackingConstants;
/** Metres. */
const smallestStep = 30;

/** Whether the line on the map and the office need this position after the last one that was kept. */
export function isWorthKeeping(sample: LocationSample, last: LocationSample | undefined): boolean {
  return (
    !last ||
    sample.driveState === DRIVING ||
    sample.driveState === ROLLING ||
    getDistance(sample, last) > smallestStep ||
    isMoving(sample) !== isMoving(last)
  );
}

/** A rolling vehicle has not shown yet that it drives. */
function isMoving({ driveState, speed }: LocationSample): boolean {
  if (driveState) return driveState === DRIVING || driveState === STOPPING;
  return speed > MAX_SPEED;
}
