import type { Coordinate } from '@/core/utils/getDistance';
import type { TripActivity, TripLocation } from './ActivityTrip';
import { isDrivingState } from './activityNames';

type DateValue = string | Date;

/** The activities of a history answer, newest first, as the screens show them. */
export function getActivityWithStatus(
  activities: readonly TripActivity[],
  locations: readonly TripLocation[],
): TripActivity[] {
  const timed = withTimes(locations).sort(byTime);
  return activities.map((activity, index) => {
    const { assetId, endTime } = activity;
    const isDriving = isDrivingState(activity.activityType);
    const older = activities[index + 1];
    // The line on the map begins where the vehicle stood before.
    const from = isDriving && older?.assetId === assetId ? older.startTime : activity.startTime;
    const startPosition = readPosition(activity.startPosition);
    return {
      ...activity,
      id: activity.udId,
      startPosition,
      endPosition: readPosition(activity.endPosition),
      latitude: startPosition ? activity.latitude : null,
      longitude: startPosition ? activity.longitude : null,
      coordinates: isDriving ? findBetween(timed, from, endTime, assetId) : [],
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
  return findBetween(withTimes(locations ?? []), from, until, assetId);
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
  locations.map((location) => ({ location, time: Date.parse(location.positionTime) }));

const byTime = (one: TimedLocation, other: TimedLocation) => other.time - one.time;

function findBetween(
  locations: readonly TimedLocation[],
  from: DateValue,
  until: DateValue | null | undefined,
  assetId: string,
): TripLocation[] {
  const start = new Date(from).getTime();
  const end = until ? new Date(until).getTime() : Date.now();
  return locations
    .filter(({ location, time }) => location.assetId === assetId && time >= start && time <= end)
    .map(({ location }) => location);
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
