import { type Coordinate, getDistance as getMetres } from '@/core/utils/getDistance';
import type { TripActivity } from './ActivityTrip';

type Mileage = number | '' | null | undefined;

/** Kilometres driven; without a start mileage all that the vehicle has ever driven. */
export function getDistanceFromMileage(startMileage: Mileage, endMileage: Mileage): number {
  if (!endMileage || endMileage < 0) return 0;
  return endMileage - (startMileage && startMileage > 0 ? startMileage : 0);
}

/** How far the activity has led as the crow flies, up to its end or to the given position. */
export function getDistance(
  { startPosition, endPosition: ownEnd }: Pick<TripActivity, 'startPosition' | 'endPosition'>,
  endPosition: Coordinate | null = null,
): string {
  const end = endPosition ?? ownEnd;
  if (!startPosition || !end) return '';
  return `${(getMetres(startPosition, end) / 1000).toFixed(2)} km`;
}
