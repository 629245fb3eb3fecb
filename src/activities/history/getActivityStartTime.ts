import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import { activityActionsV2 } from '../state/activityActionsV2';
import { DriveStateActions, DriveStateEventType } from '../state/driveStateEventActions';
import { isDrivingState } from './activityNames';

const { STOPPING, STANDSTILL } = DriveStateEventType;

/** Milliseconds. Long enough to reach for the phone after a stop, and shorter than any work. */
const justAfter = 5 * 60_000;

/**
 * The start time for an activity that the driver chooses now. Just after a drive it is the moment when the vehicle
 * began to stop, otherwise `fallback`. An older stop does not count: in a hall, or on a locked phone, it can be the
 * last known drive state for hours. Nor does one before the driver's last step, of which the phone has heard only now: no
 * work ends before it began.
 */
export function getActivityStartTime<Time = null>(fallback: Time = null as Time): string | Time {
  const { activities, driveStateEvents } = store.getState();
  const { driveState, timestamp } = driveStateEvents.currentDriveState;
  const newest = activities.activityGroup[0]?.data[0];
  const stop = Date.parse(timestamp);
  const isNews = Math.abs(Date.now() - stop) < justAfter && stop > activities.lastWorkTime;
  const hasJustStopped = driveState === STOPPING && isNews;
  return hasJustStopped && isDrivingState(newest?.activityType) ? timestamp : fallback;
}

/**
 * Notes that the driver takes a step now. The vehicle stands still then, even if it has not reported that yet.
 */
export const noteWork: AppThunk = (dispatch, getState) => {
  dispatch(activityActionsV2.noteWorkTime(Date.now()));
  const { driveState, timestamp } = getState().driveStateEvents.currentDriveState;
  if (driveState !== STOPPING) return;
  dispatch(DriveStateActions.updateDriveStates({ driveState: STANDSTILL, timestamp }));
};
