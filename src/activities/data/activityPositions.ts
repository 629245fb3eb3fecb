import type { Activity } from './Activity';
import { type ActivityDateRange, MILLISECONDS_IN_DAY } from './ActivityDateRange';

/** The activity when a map can show it. */
export function getValidActivity(activity: Activity | undefined): Activity | undefined {
  return activity?.hasValidLocation() ? activity : undefined;
}

/** Nothing when a map can show none of them. */
export function getValidActivities(activities: readonly Activity[] | undefined): Activity[] | undefined {
  const valid = activities?.filter((activity) => activity.hasValidLocation());
  return valid?.length ? valid : undefined;
}

export function isPointInDateRange(point: { time: number }, range?: Partial<ActivityDateRange>): boolean {
  const from = range?.startTime?.getTime() ?? 0;
  const until = range?.endTime ? range.endTime.getTime() + MILLISECONDS_IN_DAY : Number.MAX_SAFE_INTEGER;
  return point.time > from && point.time < until;
}
