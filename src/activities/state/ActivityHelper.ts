import type { Activity } from '@/core/activity/Activity';
import { type ActivityDateRange, MILLISECONDS_IN_DAY } from '@/core/activity/ActivityDateRange';
import { configActions } from '@/core/configuration/state/configActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { isFixedActionId, isFixedActivity, isLoginWorkflowActionId } from '../data/activityKinds';
import { groupActivitiesByVehicle } from '../data/groupActivitiesByVehicle';
import { activityActions } from './activityActions';
import { activityActionThunks } from './activityActionThunks';
import { driveStateActions } from './driveStateActions';

/** Functions that the list and the map of the history share. */
export const ActivityHelper = {
  isFixedActionId,
  isFixedActivity,
  isLoginWorkflowActionId,
  groupActivitiesByVehicle,
  getValidActivity,
  getValidActivities,
  isPointInDateRange,

  hideDatePicker(visible: boolean, dispatch: AppDispatch): void {
    if (visible) dispatch(activityActions.setDatePickerVisible(false));
  },

  /** Loads another range of days. The map stops following the vehicle. */
  handleDateRangeChange(range: ActivityDateRange, isUserDraggingMap: boolean, dispatch: AppDispatch): void {
    logger.info(LogFeatures.ACTIVITIES, 'activityHelper | handleDateRangeChange |', range);
    dispatch(activityActionThunks.selectActivityDateRange(range));
    void tryStep('positions', () => dispatch(driveStateActions.loadLocations(range.startTime)));
    if (!isUserDraggingMap) dispatch(configActions.setUserDraggingMap(true));
  },
};

/** The activity if it has a position for the map. */
function getValidActivity(activity: Activity | undefined): Activity | undefined {
  return activity?.hasValidLocation() ? activity : undefined;
}

/** The activities with a position for the map, or nothing if there are none. */
function getValidActivities(activities: readonly Activity[] | undefined): Activity[] | undefined {
  const valid = activities?.filter((activity) => activity.hasValidLocation());
  return valid?.length ? valid : undefined;
}

function isPointInDateRange(point: { time: number }, range?: Partial<ActivityDateRange>): boolean {
  const from = range?.startTime?.getTime() ?? 0;
  const until = range?.endTime ? range.endTime.getTime() + MILLISECONDS_IN_DAY : Number.MAX_SAFE_INTEGER;
  return point.time > from && point.time < until;
}
