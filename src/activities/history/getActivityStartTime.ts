import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import { DriveStateActions, DriveStateEventType } from '../state/driveStateEventActions';
import { isDrivingState } from './activityNames';

const { STOPPING, STANDSTILL } = DriveStateEventType;

/** Longer than anybody takes to reach for the phone, and shorter than any work. */
const justAfter = 5 * 60_000;

/**
 * When an activity that the driver starts now has begun: just after a drive, when the vehicle began to stop, and else at
 * `fallback`. In a hall, or on a locked phone, that stop stays the last known drive state for hours.
 */
export function getActivityStartTime<Time = null>(fallback: Time = null as Time): string | Time {
  const { activities, driveStateEvents } = store.getState();
  const { driveState, timestamp } = driveStateEvents.currentDriveState;
  const newest = activities.activityGroup[0]?.data[0];
  const hasJustStopped = driveState === STOPPING && Math.abs(Date.now() - Date.parse(timestamp)) < justAfter;
  return hasJustStopped && isDrivingState(newest?.activityType) ? timestamp : fallback;
}

/** A driver who has begun to work stands still, even if the vehicle has not reported that yet. */
export const noteWork: AppThunk = (dispatch, getState) => {
  const { driveState, timestamp } = getState().driveStateEvents.currentDriveState;
  if (driveState !== STOPPING) return;
  dispatch(DriveStateActions.updateDriveStates({ driveState: STANDSTILL, timestamp }));
};
