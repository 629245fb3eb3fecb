import type { Coordinate } from '../../core/utils/getDistance';

/** Whether the position can be on a road. A unit without reception reports 0, 0. */
export function isPositionValid(position?: Partial<Coordinate> | null): position is Coordinate {
  const { latitude, longitude } = position ?? {};
  if (latitude === undefined || latitude === null || longitude === undefined || longitude === null) {
    return false;
  }
  return (latitude !== 0 || longitude !== 0) && Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180;
}
