import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { AppThunk } from '@/core/store/storeTypes';

/**
 * Notes when the driver has begun, answered or ended something himself, in milliseconds since 1970. On the older
 * platform his shift ends no earlier, also if another driver has taken his vehicle before. The fleet platform has steps of
 * its own.
 */
export const noteLastWork =
  (time = Date.now()): AppThunk =>
  (dispatch, getState) => {
    if (driverPlatform(getState()) === 'older') dispatch(activityActionsV2.noteWorkTime(time));
  };
