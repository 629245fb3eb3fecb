import { ActivityHelper } from '@/activities/state/ActivityHelper';
import { activityActionThunks } from '@/activities/state/activityActionThunks';
import type { Activity } from '@/core/activity/Activity';
import { configActions } from '@/core/configuration/state/configActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import type { MapHandle } from '@/platform/map/mapTypes';

/** Room for the buttons and the date picker that lie over the map. */
const edgePadding = { top: 120, right: 175, bottom: 150, left: 75 };

/** A map that the driver has moved stops following the vehicle. */
export const setDriverMoved =
  (isMoved: boolean): AppThunk =>
  (dispatch, getState) => {
    if (getState().config.map.isUserDraggingMap !== isMoved) {
      dispatch(configActions.setUserDraggingMap(isMoved));
    }
  };

export const closeDatePicker = (): AppThunk => (dispatch, getState) =>
  ActivityHelper.hideDatePicker(getState().activityReducer.isDatePickerVisible, dispatch);

export const onPressCluster = (): AppThunk => (dispatch) => {
  dispatch(setDriverMoved(true));
  dispatch(closeDatePicker());
};

/** The selected activity once more, or none, clears the selection. */
export const selectActivityOnMap =
  (activity: Activity | undefined): AppThunk =>
  (dispatch, getState) => {
    const { selectedActivity } = getState().activityReducer;
    const deselects = selectedActivity && (!activity || activity.id === selectedActivity.id);
    const text = `activityMapHelper | selectActivityOnMap. ${deselects ? 'deselecting' : 'selecting'} activity: `;
    logger.info(LogFeatures.ACTIVITIES, text, activity, selectedActivity);
    dispatch(activityActionThunks.selectActivity(deselects ? undefined : activity));
    if (!deselects) dispatch(setDriverMoved(true));
  };

/** Shows all listed activities that have a place. Without any, the map follows the vehicle again. */
export const animateToAllActivities =
  (map: MapHandle | null): AppThunk =>
  (dispatch, getState) => {
    const activities = ActivityHelper.getValidActivities(getState().activityReducer.activityData);
    if (activities) map?.fitToCoordinates(activities.map(positionOf), { edgePadding, animated: true });
    dispatch(setDriverMoved(activities !== undefined));
  };

export const positionOf = ({ latitude = 0, longitude = 0 }: Activity) => ({ latitude, longitude });
