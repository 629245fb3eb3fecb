import type { DateRangeType } from 'component-kit/utils/dateRanges';

export const MILLISECONDS_IN_DAY = 86_400_000;

/** A stretch of days in the driver's history. */
export interface ActivityDateRange {
  type?: DateRangeType;
  startTime: Date;
  /** The beginning of the last day. The range ends 24 hours later. */
  endTime?: Date;
}

/** Whether an activity that begins now belongs to the range. */
export function reachesNow({ startTime, endTime = startTime }: ActivityDateRange): boolean {
  return Date.now() < endTime.getTime() + MILLISECONDS_IN_DAY;
}
