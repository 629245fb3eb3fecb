import { trackingConstants } from '@/core/constants/trackingConstants';
import { type Coordinate, getDistance, toRadians } from './getDistance';

/** A position as the location service reports it. */
export interface Position extends Coordinate {
  /** Milliseconds since 1970. */
  time: number;
  /** Metres a second. */
  speed?: number | null;
  /** Metres. */
  accuracy?: number | null;
  /** Degrees, when the source knows the direction itself. */
  bearer?: number | null;
}

/** A part of the map: its centre, and its full height and width in degrees. */
export interface MapRegion extends Coordinate {
  latitudeDelta: number;
  longitudeDelta: number;
}

/** The odometer, in metres, after the way between two positions. */
export function updateOdometer(previous: Coordinate, current: Coordinate, odometer: number): number {
  return odometer + getDistance(previous, current);
}

/** The direction of travel in degrees, from 0 to below 360. */
export function calculateBearing(
  previous: Coordinate,
  current: Coordinate & Pick<Position, 'bearer'>,
): number {
  const { bearer } = current;
  if (bearer !== undefined && bearer !== null) return bearer;
  const [from, to] = [toRadians(previous.latitude), toRadians(current.latitude)];
  const turn = toRadians(current.longitude - previous.longitude);
  const east = Math.sin(turn) * Math.cos(to);
  const north = Math.cos(from) * Math.sin(to) - Math.sin(from) * Math.cos(to) * Math.cos(turn);
  return ((Math.atan2(east, north) * 180) / Math.PI + 360) % 360;
}

/** Kilometres an hour, from the way covered or, without time between the positions, as the device reports it. */
export function calculateSpeed(previous: Position, current: Position): number {
  const seconds = (current.time - previous.time) / 1000;
  const metresPerSecond = seconds > 0 ? getDistance(previous, current) / seconds : (current.speed ?? 0);
  return locationSpeedToKph(metresPerSecond);
}

export function locationSpeedToKph(metresPerSecond: number): number {
  return metresPerSecond * 3.6;
}

export function checkLocationAccurate({ accuracy }: Pick<Position, 'accuracy'>): boolean {
  return (accuracy ?? Number.POSITIVE_INFINITY) <= trackingConstants.ACCURACY_RANGE;
}

/** The region's southern and western edges belong to it, the northern and eastern ones to its neighbours. */
export function isPointInRegion(
  point: Coordinate | null | undefined,
  region: MapRegion | null | undefined,
  factor = 1,
): boolean {
  if (!point || !region) return false;
  const height = (region.latitudeDelta / 2) * factor;
  const width = (region.longitudeDelta / 2) * factor;
  return (
    region.latitude - height <= point.latitude &&
    point.latitude < region.latitude + height &&
    region.longitude - width <= point.longitude &&
    point.longitude < region.longitude + width
  );
}
