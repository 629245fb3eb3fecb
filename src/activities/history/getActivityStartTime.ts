import { store } from '@/core/store/store';
import { DriveStateEventType } from '../state/driveStateEventActions';
import { isDrivingState } from './activityNames';

/** An activity that follows a drive begins when the vehicle began to stop. */
export function getActivityStartTime<Time = null>(fallback: Time = null as Time): string | Time {
  const { activities, driveStateEvents } = store.getState();
  const { driveState, timestamp } = driveStateEvents.currentDriveState;
  const newest = activities.activityGroup[0]?.data[0];
  return driveState === DriveStateEventType.STOPPING && isDrivingState(newest?.activityType)
    ? timestamp
    : fallback;
}
