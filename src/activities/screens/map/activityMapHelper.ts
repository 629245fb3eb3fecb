import { ActivityHelper } from '@/activities/state/ActivityHelper';
import { activityActionThunks } from '@/activities/state/activityActionThunks';
import type { Activity } from '@/core/activity/Activity';
import { configActions } from '@/core/configuration/state/configActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import type { MapHandle, PressedCluster } from '@/platform/map/mapTypes';

/** Room for the buttons and the date picker that lie over the map. */
const edgePadding = { top: 120, right: 175, bottom: 150, left: 75 };

/** A map that the driver has moved stops following the vehicle. */
export function setDriverMoved(isMoved: boolean, isUserDraggingMap: boolean, dispatch: AppDispatch): void {
  if (isMoved !== isUserDraggingMap) dispatch(configActions.setUserDraggingMap(isMoved));
}

export const closeDatePicker = (): AppThunk => (dispatch, getState) =>
  ActivityHelper.hideDatePicker(getState().activityReducer.isDatePickerVisible, dispatch);

/** Zooms in on the members of the cluster. */
export function onPressCluster(
  cluster: PressedCluster,
  isDatePickerVisible: boolean,
  isUserDraggingMap: boolean,
  dispatch: AppDispatch,
): void {
  setDriverMoved(true, isUserDraggingMap, dispatch);
  cluster.onPress();
  ActivityHelper.hideDatePicker(isDatePickerVisible, dispatch);
}

/** Selects the activity. If it is selected already, or absent, clears the selection. */
export function selectActivityOnMap(
  activity: Activity | undefined,
  selectedActivity: Activity | undefined,
  isUserDraggingMap: boolean,
  dispatch: AppDispatch,
): void {
  const deselects = selectedActivity && (!activity || activity.id === selectedActivity.id);
  const text = `activityMapHelper | selectActivityOnMap. ${deselects ? 'deselecting' : 'selecting'} activity: `;
  logger.info(LogFeatures.ACTIVITIES, text, activity, selectedActivity);
  dispatch(activityActionThunks.selectActivity(deselects ? undefined : activity));
  if (!deselects) setDriverMoved(true, isUserDraggingMap, dispatch);
}

/** Fits the map to these activities. Without any, the map follows the vehicle again. */
export function animateToAllActivities(
  activities: readonly Activity[] = [],
  map: MapHandle | null,
  isUserDraggingMap: boolean,
  dispatch: AppDispatch,
): void {
  const hasAny = activities.length > 0;
  if (hasAny) map?.fitToCoordinates(activities.map(positionOf), { edgePadding, animated: true });
  setDriverMoved(hasAny, isUserDraggingMap, dispatch);
}

export const positionOf = ({ latitude = 0, longitude = 0 }: Activity) => ({ latitude, longitude });
