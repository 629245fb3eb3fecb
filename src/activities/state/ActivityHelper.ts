import { configActions } from '../../core/configuration/state/configActions';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { AppDispatch } from '../../core/store/AppStore';
import type { ActivityDateRange } from '../data/ActivityDateRange';
import { isFixedActionId, isFixedActivity, isLoginWorkflowActionId } from '../data/activityKinds';
import { getValidActivities, getValidActivity, isPointInDateRange } from '../data/activityPositions';
import { groupActivitiesByVehicle } from '../data/groupActivitiesByVehicle';
import { activityActions } from './activityActions';
import { activityActionThunks } from './activityActionThunks';
import { driveStateActions } from './driveStateActions';

/** What the history's list and map do with activities. */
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

  /** The driver has chosen another range. The map stops following the vehicle. */
  handleDateRangeChange(range: ActivityDateRange, isUserDraggingMap: boolean, dispatch: AppDispatch): void {
    logger.info(LogFeatures.ACTIVITIES, 'activityHelper | handleDateRangeChange |', range);
    dispatch(activityActionThunks.selectActivityDateRange(range));
    dispatch(driveStateActions.loadLocations()).catch((error) =>
      logger.error(LogFeatures.ACTIVITIES, 'activityHelper | handleDateRangeChange | error: ', error),
    );
    if (!isUserDraggingMap) dispatch(configActions.setUserDraggingMap(true));
  },
};
