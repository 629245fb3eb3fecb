import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { ActivityTrip, TripActivity, TripLocation } from '../history/ActivityTrip';
import { withCoordinates } from '../history/getActivityWithStatus';
import { type ActivitiesState, activitiesStartState } from './activitiesReducer';

type StoredActivity = Omit<TripActivity, 'coordinates'>;

interface StoredHistory extends Omit<ActivitiesState, 'activityGroup' | 'tripsLocations'> {
  /** Newest first, each with the number of its activities. */
  trips: (Omit<ActivityTrip, 'data'> & { count: number })[];
  /** The activities of all trips, oldest first. */
  tripActivities: StoredActivity[];
  /** Oldest first. */
  positions: TripLocation[];
}

/** The plain form of each activity. Records of activities never change, so each is converted only once. */
const plainActivities = new WeakMap<TripActivity, StoredActivity>();

/**
 * Positions and activities are saved in rows of their own, oldest first, so that a new one changes only the last row.
 * The route of a drive is not saved, but found among the positions again.
 */
export const activitiesTransform: SliceTransform<ActivitiesState> = {
  save({ activityGroup, tripsLocations, ...rest }): StoredHistory {
    return {
      ...rest,
      trips: activityGroup.map(({ data, ...trip }) => ({ ...trip, count: data.length })),
      tripActivities: activityGroup.flatMap(({ data }) => data.map(toPlain)).reverse(),
      positions: [...tripsLocations].reverse(),
    };
  },

  load(fields) {
    const { trips, tripActivities, positions, ...rest } = fields as Partial<StoredHistory>;
    const slice = { ...activitiesStartState, ...rest };
    // Earlier versions saved the history unchanged.
    if (!trips || !tripActivities || !positions) return slice;
    const tripsLocations = [...positions].reverse();
    const stored = [...tripActivities].reverse();
    const activities = withCoordinates(stored, tripsLocations);
    for (const [index, activity] of activities.entries()) plainActivities.set(activity, stored[index]!);
    let start = 0;
    const activityGroup = trips.map(({ count, ...trip }): ActivityTrip => {
      start += count;
      return { ...trip, data: activities.slice(start - count, start) };
    });
    return { ...slice, activityGroup, tripsLocations };
  },

  largeFields: { positions: 100, tripActivities: 10, address: 100, activityDetails: 1 },
};

function toPlain(activity: TripActivity): StoredActivity {
  const known = plainActivities.get(activity);
  if (known) return known;
  const { coordinates: _, ...plain } = activity;
  plainActivities.set(activity, plain);
  return plain;
}
