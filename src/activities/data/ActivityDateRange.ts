import type { DateRangeType } from 'component-kit/utils/dateRanges';

export const MILLISECONDS_IN_DAY = 86_400_000;

/** A stretch of days in the driver's history. */
export interface ActivityDateRange {
  type?: DateRangeType;
  startTime: Date;
  /** The last day that it covers, so it reaches one day further. */
  endTime?: Date;
}
