import type { Coordinate } from '@/core/utils/getDistance';
import type { TripActivity, TripLocation } from './ActivityTrip';
import { isDrivingState } from './activityNames';

type DateValue = string | Date;

/** The activities of a history answer, newest first, as the screens show them. */
export function getActivityWithStatus(
  activities: readonly TripActivity[],
  locations: readonly TripLocation[],
): TripActivity[] {
  return withCoordinates(activities, locations).map((activity) => {
    const startPosition = readPosition(activity.startPosition);
    return {
      ...activity,
      id: activity.udId,
      startPosition,
      endPosition: readPosition(activity.endPosition),
      latitude: startPosition ? activity.latitude : null,
      longitude: startPosition ? activity.longitude : null,
    };
  });
}

/** Gives each drive of the list, newest first, the way driven on it. */
export function withCoordinates(
  activities: readonly TripActivity[],
  locations: readonly TripLocation[],
): TripActivity[] {
  const timed = withTimes(locations).sort(byTime);
  return activities.map((activity, index) => {
    const { activityType, assetId, endTime } = activity;
    const older = activities[index + 1];
    // The line on the map begins where the vehicle stood before.
    const from = older?.assetId === assetId ? older.startTime : activity.startTime;
    return {
      ...activity,
      coordinates: isDrivingState(activityType) ? findBetween(timed, from, endTime, assetId) : [],
    };
  });
}

/** The vehicle's positions in that time; without an end it reaches up to now. */
export function getLocationDataByDateRange(
  locations: readonly TripLocation[] | undefined,
  from: DateValue,
  until: DateValue | null | undefined,
  assetId: string,
): TripLocation[] {
  return findBetween(withTimes(locations ?? []).sort(byTime), from, until, assetId);
}

export function newestFirst(locations: readonly TripLocation[]): TripLocation[] {
  return withTimes(locations)
    .sort(byTime)
    .map(({ location }) => location);
}

/** A week has thousands of positions, so the text of each is read once. */
interface TimedLocation {
  location: TripLocation;
  time: number;
}

const withTimes = (locations: readonly TripLocation[]): TimedLocation[] =>
  locations.map((location) => ({ location, time: Date.parse(location.positionTime) || 0 }));

const byTime = (one: TimedLocation, other: TimedLocation) => other.time - one.time;

/** A month has a thousand drives, and each may not look through all positions: they come newest first. */
function findBetween(
  locations: readonly TimedLocation[],
  from: DateValue,
  until: DateValue | null | undefined,
  assetId: string,
): TripLocation[] {
  const start = new Date(from).getTime();
  const end = until ? new Date(until).getTime() : Date.now();
  return locations
    .slice(
      countWhile(locations, ({ time }) => time > end),
      countWhile(locations, ({ time }) => time >= start),
    )
    .filter(({ location }) => location.assetId === assetId)
    .map(({ location }) => location);
}

/** How many at the beginning of the list fulfil a condition that none of the others fulfils. */
function countWhile<Item>(list: readonly Item[], isFulfilled: (item: Item) => boolean): number {
  let [low, high] = [0, list.length];
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if (isFulfilled(list[middle]!)) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** The platform sends some positions as JSON texts. One that cannot be read counts as none. */
function readPosition(position: Coordinate | string | null | undefined): Coordinate | null | undefined {
  if (typeof position !== 'string') return position;
  try {
    return JSON.parse(position);
  } catch {
    return null;
  }
}
