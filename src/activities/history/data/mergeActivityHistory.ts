import { internalActivityPrefix } from '@/activities/data/activityKinds';
import type { ActivityTrip, HistoryRequest, TripActivity, TripLocation } from '../ActivityTrip';
import { compareDates } from '../historyDates';
import { isActivityFromTrip, withLocalActivity } from './localActivities';

interface History {
  activityGroup: ActivityTrip[];
  tripsLocations: TripLocation[];
}

/**
 * Merges a new page into the stored history, and gives the result. A partial page replaces only the newest part.
 * Activities and comments that were entered on this device stay until the backend has them.
 */
export function mergeActivityHistory(
  context: Partial<HistoryRequest> | undefined,
  newLocations: readonly TripLocation[],
  newTrips: readonly ActivityTrip[],
  stored: History,
): History {
  const merged = context?.isPartialUpdate
    ? mergePage(newTrips.at(-1)?.startDate ?? context.from ?? new Date(), newLocations, newTrips, stored)
    : { activityGroup: [...newTrips], tripsLocations: [...newLocations] };
  const commented = keepNewComments(stored.activityGroup, merged.activityGroup);
  return { ...merged, activityGroup: keepLocalActivities(stored.activityGroup, commented, context?.askedAt) };
}

function mergePage(
  cutOff: string | Date,
  newLocations: readonly TripLocation[],
  newTrips: readonly ActivityTrip[],
  stored: History,
): History {
  const kept = removeOverlappingActivityHistory(stored.tripsLocations, stored.activityGroup, cutOff);
  const groups = [...kept.activityGroup];
  for (const trip of [...newTrips].reverse()) {
    const index = groups.findIndex((group, position) => continues(trip, group, position === 0));
    const group = groups[index];
    if (group) groups[index] = join(group, trip);
    else groups.unshift(trip);
  }
  return { activityGroup: groups, tripsLocations: [...kept.tripsLocations, ...newLocations] };
}

/** The part of the history before `cutOff`. */
export function removeOverlappingActivityHistory(
  locations: readonly TripLocation[],
  trips: readonly ActivityTrip[],
  cutOff: string | Date,
): History {
  const activityGroup = trips.flatMap((trip) => {
    const data = trip.data.filter(({ startTime }) => compareDates(startTime, cutOff, '<'));
    const [newest] = data;
    if (!newest) return [];
    return { ...trip, data, endDate: newest.endTime ? new Date(newest.endTime).toISOString() : null };
  });
  return {
    activityGroup,
    tripsLocations: locations.filter(({ positionTime }) => compareDates(positionTime, cutOff, '<')),
  };
}

function continues(trip: ActivityTrip, group: ActivityTrip, isNewest: boolean): boolean {
  if (group.assetId !== trip.assetId || compareDates(group.startDate, trip.startDate, '>')) return false;
  return isNewest || !group.endDate || compareDates(group.endDate, trip.startDate, '>=');
}

function join(group: ActivityTrip, { data, endDate }: ActivityTrip): ActivityTrip {
  const [newest, ...older] = group.data;
  const next = data.at(-1);
  const isClosed = !next || !newest || newest.endTime;
  const known = isClosed ? group.data : [closeWith(newest, next), ...older];
  return { ...group, endDate, data: [...data, ...known] };
}

const closeWith = (activity: TripActivity, next: TripActivity): TripActivity => ({
  ...activity,
  endTime: next.startTime,
  endPosition: next.startPosition,
  endMileage: next.startMileage,
});

function keepNewComments(stored: readonly ActivityTrip[], groups: ActivityTrip[]): ActivityTrip[] {
  const commented = stored.flatMap(({ data }) => data).filter(({ isCommentNew }) => isCommentNew);
  if (commented.length === 0) return groups;
  const newComments = new Map(commented.map(({ id, comments }) => [id, comments]));
  const withNewComment = (activity: TripActivity): TripActivity => {
    const comments = newComments.get(activity.id);
    const isKnown = comments === undefined || comments === (activity.comments ?? '');
    return isKnown ? activity : { ...activity, comments, isCommentNew: true };
  };
  return groups.map((trip) => ({ ...trip, data: trip.data.map(withNewComment) }));
}

/** Milliseconds that the history may need until it shows an activity that the backend has taken. */
const settlingTime = 60_000;

/**
 * Adds the activities that were started on this device and that the history may lack yet. After `settlingTime` the
 * answer alone counts: the office may have corrected when the activity began, or removed it.
 */
function keepLocalActivities(
  stored: readonly ActivityTrip[],
  groups: ActivityTrip[],
  askedAt = Number.POSITIVE_INFINITY,
): ActivityTrip[] {
  const oldestFirst = stored
    .flatMap(({ data }) => data)
    .filter(({ activityId }) => activityId?.includes(internalActivityPrefix))
    .filter(({ acceptedAt }) => acceptedAt === undefined || acceptedAt + settlingTime > askedAt)
    .reverse();
  return oldestFirst.reduce((trips, activity) => {
    const trip = trips.find((candidate) => isActivityFromTrip(candidate, activity));
    const isKnown = trip?.data.some(({ startTime }) => compareDates(startTime, activity.startTime, '='));
    if (!trip || isKnown) return trips;
    return trips.map((other) => (other === trip ? withLocalActivity(trip, activity) : other));
  }, groups);
}
