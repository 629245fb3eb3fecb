import type { Coordinate } from '@/core/utils/getDistance';
import type { TripActivity, TripLocation } from './ActivityTrip';
import { isDrivingState } from './activityNames';

type DateValue = string | Date;

/** The activities of an answer, newest first, in the form that the screens need. */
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

/** Adds to each drive the positions of its route. The activities must be newest first. */
export function withCoordinates(
  activities: readonly TripActivity[],
  locations: readonly TripLocation[],
): TripActivity[] {
  const timed = withTimes(locations).sort(byTime);
  return activities.map((activity, index) => {
    const { activityType, assetId, endTime } = activity;
    const older = activities[index + 1];
    // The line on the map begins where the vehicle stood before the drive.
    const from = older?.assetId === assetId ? older.startTime : activity.startTime;
    return {
      ...activity,
      coordinates: isDrivingState(activityType) ? findBetween(timed, from, endTime, assetId) : [],
    };
  });
}

/** The vehicle's positions between two times; without `until` up to now. */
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

/**
 * Searches positions that are newest first. A month has a thousand drives, too many to look through all positions for
 * each.
 */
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

/** The number of items at the beginning of the list that fulfil the condition. None of the others may fulfil it. */
function countWhile<Item>(list: readonly Item[], isFulfilled: (item: Item) => boolean): number {
  let [low, high] = [0, list.length];
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if (isFulfilled(list[middle]!)) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** The platform sends some positions as JSON texts. An unreadable one counts as none. */
function readPosition(position: Coordinate | string | null | undefined): Coordinate | null | undefined {
  if (typeof position !== 'string') return position;
  try {
    return JSON.parse(position);
  } catch {
    return null;
  }
}
