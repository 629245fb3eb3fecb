import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import { DriveStateActions, DriveStateEventType } from '../state/driveStateEventActions';
import { isDrivingState } from './activityNames';

const { STOPPING, STANDSTILL } = DriveStateEventType;

/** Longer than anybody takes to reach for the phone, and shorter than any work. */
const justAfter = 5 * 60_000;

/**
 * The first thing that a driver does just after a drive began when the vehicle began to stop. Whatever follows has its own
 * time: in a hall, or on a locked phone, that stop stays the last word for hours.
 */
export function getActivityStartTime<Time = null>(fallback: Time = null as Time): string | Time {
  const { activities, driveStateEvents } = store.getState();
  const { driveState, timestamp } = driveStateEvents.currentDriveState;
  const newest = activities.activityGroup[0]?.data[0];
  const hasJustStopped = driveState === STOPPING && Math.abs(Date.now() - Date.parse(timestamp)) < justAfter;
  return hasJustStopped && isDrivingState(newest?.activityType) ? timestamp : fallback;
}

/** Whoever has begun to work stands, also when the vehicle has still to report it. */
export const noteWork: AppThunk = (dispatch, getState) => {
  const { driveState, timestamp } = getState().driveStateEvents.currentDriveState;
  if (driveState !== STOPPING) return;
  dispatch(DriveStateActions.updateDriveStates({ driveState: STANDSTILL, timestamp }));
};
