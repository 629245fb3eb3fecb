import type { Coordinate } from '../../core/utils/getDistance';
import type { TripActivity, TripLocation } from './ActivityTrip';
import { isDrivingState } from './activityNames';

/** The activities of a history answer, newest first, as the screens show them. */
export function getActivityWithStatus(
  activities: readonly TripActivity[],
  locations: readonly TripLocation[],
): TripActivity[] {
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
      coordinates: isDriving
        ? newestFirst(getLocationDataByDateRange(locations, from, endTime, assetId))
        : [],
    };
  });
}

/** The vehicle's positions in that time; without an end it reaches up to now. */
export function getLocationDataByDateRange(
  locations: readonly TripLocation[] | undefined,
  from: string | Date,
  until: string | Date | null | undefined,
  assetId: string,
): TripLocation[] {
  const start = new Date(from).getTime();
  const end = until ? new Date(until).getTime() : Date.now();
  return (locations ?? []).filter((location) => {
    if (location.assetId !== assetId) return false;
    const time = Date.parse(location.positionTime);
    return time >= start && time <= end;
  });
}

export function newestFirst(locations: readonly TripLocation[]): TripLocation[] {
  return locations
    .map((location) => ({ location, time: Date.parse(location.positionTime) }))
    .sort((one, other) => other.time - one.time)
    .map(({ location }) => location);
}

/** The platform sends some positions as JSON texts. One that cannot be read is as good as none. */
function readPosition(position: Coordinate | string | null | undefined): Coordinate | null | undefined {
  if (typeof position !== 'string') return position;
  try {
    return JSON.parse(position);
  } catch {
    return null;
  }
}
