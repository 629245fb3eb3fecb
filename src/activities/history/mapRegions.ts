import type { Coordinate } from '@/core/utils/getDistance';
import type { TripActivity } from './ActivityTrip';

/** A part of the map by its centre and its span in degrees. */
export interface MapRegion extends Coordinate {
  latitudeDelta: number;
  longitudeDelta: number;
}

/** What a map shows that has nothing to show. */
export const DEFAULT_REGION: MapRegion = {
  latitude: 50.868435,
  longitude: 2.892019,
  latitudeDelta: 0.006,
  longitudeDelta: 0.006,
};

/** What lies above what on the maps of activities. */
export const zIndexesForActivityMap = {
  routeLine: 1,
  directionMarker: 2,
  clusterMarker: 3,
  activityMarker: 4,
  currentActivityMarker: 5,
  selectedMarker: 6,
} as const;

export function getActivityRegion({ startPosition }: Pick<TripActivity, 'startPosition'>): MapRegion {
  const { latitude = 0, longitude = 0 } = startPosition ?? {};
  return { latitude, longitude, latitudeDelta: 0.05, longitudeDelta: 0.05 };
}

/** The part of the map that holds all the positions, with a margin. */
export function calculateRegionForActivity(positions?: readonly Partial<Coordinate>[] | null): MapRegion {
  if (!positions?.length) return DEFAULT_REGION;
  const latitude = spanOf(positions, 'latitude');
  const longitude = spanOf(positions, 'longitude');
  return {
    latitude: latitude.centre,
    longitude: longitude.centre,
    latitudeDelta: latitude.delta,
    longitudeDelta: longitude.delta,
  };
}

function spanOf(positions: readonly Partial<Coordinate>[], axis: keyof Coordinate) {
  let [least, most] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
  for (const { [axis]: value } of positions) {
    // Without reception the span begins anew at the default region.
    if (!value) least = most = DEFAULT_REGION[axis];
    else [least, most] = [Math.min(least, value), Math.max(most, value)];
  }
  return { centre: (least + most) / 2, delta: Math.max((most - least) * 1.4, 0.0005) };
}
