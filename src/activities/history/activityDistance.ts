import { type Coordinate, getDistance as getMetres } from '@/core/utils/getDistance';
import type { TripActivity } from './ActivityTrip';

type Mileage = number | '' | null | undefined;

/** Kilometres driven. Without a start mileage this is the whole end mileage. */
export function getDistanceFromMileage(startMileage: Mileage, endMileage: Mileage): number {
  if (!endMileage || endMileage < 0) return 0;
  return endMileage - (startMileage && startMileage > 0 ? startMileage : 0);
}

/** The straight distance from the start of the activity to its end or to the given position. */
export function getDistance(
  { startPosition, endPosition: ownEnd }: Pick<TripActivity, 'startPosition' | 'endPosition'>,
  endPosition: Coordinate | null = null,
): string {
  const end = endPosition ?? ownEnd;
  if (!startPosition || !end) return '';
  return `${(getMetres(startPosition, end) / 1000).toFixed(2)} km`;
}
