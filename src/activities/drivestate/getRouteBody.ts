import type { Coordinate } from '@/core/utils/getDistance';

const defaultSource: Coordinate = { latitude: 52.37559917665913, longitude: 9.73114013671875 };

/** The body of the request for the best route. */
export function getRouteBody(
  destination: Coordinate,
  source = defaultSource,
  optimize = 'Time',
  profile = 'car',
) {
  return {
    source: { heading: 0, coordinate: pointOf(source) },
    destination: { coordinate: pointOf(destination) },
    optimize,
    profile,
  };
}

const pointOf = ({ longitude, latitude }: Coordinate): [number, number] => [longitude, latitude];
