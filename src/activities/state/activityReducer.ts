import { type DateRange, DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import type { UnknownAction } from 'redux';
import type { Activity } from '../data/Activity';

export interface ActivityV1State {
  loadingState: 'init' | 'cleanup' | 'ready' | 'loading' | 'successful' | 'failed';
  /** The range of `activityData`. */
  selectedActivityDateRange: DateRange;
  /** Newest first. */
  activityData?: Activity[];
  /** The running activity. */
  currentActivity?: Activity;
  selectedActivity?: Activity;
  /** The open activities database. */
  db?: unknown;
  visiblePageId?: number;
  visiblePageName?: string;
}

export const activityV1StartState: ActivityV1State = {
  loadingState: 'init',
  selectedActivityDateRange: getDateRange(DateRanges.last7days),
  activityData: [],
};

export function activityReducer(
  state: ActivityV1State | undefined = activityV1StartState,
  _action: UnknownAction,
): ActivityV1State {
  return state;
}
