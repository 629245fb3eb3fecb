import type { ActivityTrip, TripActivity } from '../ActivityTrip';
import { compareDates } from '../historyDates';

/** Whether the activity began during the trip. */
export function isActivityFromTrip(
  { assetId, startDate, endDate }: ActivityTrip,
  activity: Pick<TripActivity, 'assetId' | 'startTime'>,
): boolean {
  return (
    assetId === activity.assetId &&
    compareDates(startDate, activity.startTime, '<=') &&
    (!endDate || compareDates(endDate, activity.startTime, '>'))
  );
}

/** Adds an activity that the backend does not have yet to the trip, in the order of time. */
export function withLocalActivity(trip: ActivityTrip, activity: TripActivity): ActivityTrip {
  const { startTime } = activity;
  const newer = trip.data.filter((other) => compareDates(other.startTime, startTime, '>'));
  const [before, ...older] = trip.data.slice(newer.length);
  const end = newer.at(-1)?.startTime ?? trip.endDate;
  const data = [...newer, { ...activity, endTime: end ? new Date(end).toISOString() : null }];
  if (before) data.push({ ...before, endTime: startTime });
  return { ...trip, data: [...data, ...older] };
}
