import { findNearest, isPointInPolygon } from 'geolib';
import type { ActivityTrip, TripActivity, TripLocation } from '@/activities/history/ActivityTrip';
import { activityFilterChoices, getFilterDateRange } from '@/activities/history/activityFilterChoices';
import { isDrivingState } from '@/activities/history/activityNames';
import { isPositionValid } from '@/activities/history/data/getAddress';
import type { ActivitiesState } from '@/activities/state/activitiesReducer';
import { calculateRegionForActivity } from '@/core/map/mapRegions';
import { toRadians } from '@/core/utils/getDistance';
import type { MapPosition, MapRegion } from '@/platform/map/mapTypes';

export type Selection = ActivitiesState['activityDetails'];

export const isDrive = ({ activityType }: Selection): boolean => isDrivingState(activityType);

/**
 * The key of an activity. One that came as an event has no `id` until the history is fetched, and one that was started
 * on this device has no `udId` either.
 */
export const keyOf = ({ id, udId, activityId, startTime }: Selection) =>
  id ?? udId ?? activityId ?? startTime;

/** Where the activity began, if that is known. */
export function placeOf({ latitude, longitude }: Selection): MapPosition | undefined {
  const place = { latitude: latitude ?? undefined, longitude: longitude ?? undefined };
  return isPositionValid(place) ? place : undefined;
}

/** The region around the start of the activity, or around 0, 0 if that is unknown. */
export function getActivityRegion({ startPosition }: Selection): MapRegion {
  const { latitude = 0, longitude = 0 } = startPosition ?? {};
  return { latitude, longitude, latitudeDelta: 0.05, longitudeDelta: 0.05 };
}

/** The region with all routes. Without any position, the region where the driver was last. */
export function regionOfHistory(trips: readonly ActivityTrip[], positions: readonly TripLocation[]) {
  const known = positions.filter(isPositionValid);
  const lastPlace = trips.flatMap(({ data }) => data.flatMap((activity) => placeOf(activity) ?? []))[0];
  return calculateRegionForActivity(known.length > 0 || !lastPlace ? known : [lastPlace]);
}

/**
 * The region of a drive. Takes the route from the history, since a running drive has grown after it was selected.
 * Overnight the drive may have left the history, and the selected record counts.
 */
export function regionOfDrive(drive: Selection, trips: readonly ActivityTrip[]): MapRegion {
  const { coordinates = [] } = (!drive.endTime && trips[0]?.data[0]) || drive;
  const route = coordinates.filter(isPositionValid);
  return route.length > 0 ? calculateRegionForActivity(route) : getActivityRegion(drive);
}

/** The route of the selected drive, as the history has it now. */
export function routeOf(selected: Selection, trips: readonly ActivityTrip[]): readonly TripLocation[] {
  if (!isDrive(selected)) return [];
  const fresh = trips
    .filter(({ assetId }) => assetId === selected.assetId)
    .flatMap(({ data }) => data)
    .find((activity) => keyOf(activity) === keyOf(selected));
  return (fresh ?? selected).coordinates ?? [];
}

/** A filter for the part of a route that was driven in the chosen period. */
export function periodFilter(filterIndex: number, customRange: ActivitiesState['filterCustomRange']) {
  const range =
    filterIndex === activityFilterChoices.CUSTOM_RANGE ? customRange : getFilterDateRange(filterIndex);
  const start = range?.startTime ? new Date(range.startTime).getTime() : -Infinity;
  const end = range?.endTime ? new Date(range.endTime).getTime() : Infinity;
  return (route: readonly TripLocation[]) =>
    route.filter((position) => {
      const time = Date.parse(position.positionTime);
      return time >= start && time <= end && isPositionValid(position);
    });
}

/**
 * The position of the route that is nearest to its centre. Calculated as on a flat map to save time: a week has
 * hundreds of routes.
 */
export function middleOf(route: readonly TripLocation[]): TripLocation | undefined {
  const known = route.filter(isPositionValid);
  if (known.length === 0) return undefined;
  const mean = (axis: keyof MapPosition) => known.reduce((sum, at) => sum + at[axis], 0) / known.length;
  const [latitude, longitude] = [mean('latitude'), mean('longitude')];
  const narrowing = Math.cos(toRadians(latitude));
  const gapOf = (at: MapPosition) =>
    (at.latitude - latitude) ** 2 + ((at.longitude - longitude) * narrowing) ** 2;
  return known.reduce((nearest, at) => (gapOf(at) < gapOf(nearest) ? at : nearest));
}

/** The drive whose route encloses the pressed point, or else the one that passed nearest to it. */
export function findDriveAt(
  pressed: MapPosition,
  trips: readonly ActivityTrip[],
  positions: readonly TripLocation[],
): TripActivity | undefined {
  const point = { latitude: +pressed.latitude.toFixed(6), longitude: +pressed.longitude.toFixed(6) };
  const drives = trips.flatMap(({ data }) => data.filter(isDrive));
  const enclosing = drives.findLast(({ coordinates = [] }) => {
    const corners = coordinates.filter(isPositionValid);
    return corners.length > 2 && isPointInPolygon(point, corners);
  });
  const known = positions.filter(isPositionValid);
  if (enclosing || known.length === 0) return enclosing;
  // A corner of a polygon counts as inside only by chance.
  const { assetId, positionTime } = findNearest(point, known) as TripLocation;
  return drives.findLast(
    (drive) => drive.assetId === assetId && drive.coordinates?.some((at) => at.positionTime === positionTime),
  );
}
