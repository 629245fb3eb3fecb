import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import { DriveStateActions, DriveStateEventType } from '../state/driveStateEventActions';
import { isDrivingState } from './activityNames';

const { STOPPING, STANDSTILL } = DriveStateEventType;

/** Milliseconds. Long enough to reach for the phone after a stop, and shorter than any work. */
const justAfter = 5 * 60_000;

/**
 * The start time for an activity that the driver chooses now. Just after a drive it is the moment when the vehicle
 * began to stop, otherwise `fallback`. An older stop does not count: in a hall, or on a locked phone, it can be the
 * last known drive state for hours.
 */
export function getActivityStartTime<Time = null>(fallback: Time = null as Time): string | Time {
  const { activities, driveStateEvents } = store.getState();
  const { driveState, timestamp } = driveStateEvents.currentDriveState;
  const newest = activities.activityGroup[0]?.data[0];
  const hasJustStopped = driveState === STOPPING && Math.abs(Date.now() - Date.parse(timestamp)) < justAfter;
  return hasJustStopped && isDrivingState(newest?.activityType) ? timestamp : fallback;
}

/**
 * Sets the drive state to a standstill when the driver begins to work, even if the vehicle has not reported that yet.
 */
export const noteWork: AppThunk = (dispatch, getState) => {
  const { driveState, timestamp } = getState().driveStateEvents.currentDriveState;
  if (driveState !== STOPPING) return;
  dispatch(DriveStateActions.updateDriveStates({ driveState: STANDSTILL, timestamp }));
};
