import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import { store } from '../core/store/store';
import { FixedActionId } from '../instructionset/store/FixedActionId';
import type { Activity } from './data/Activity';
import { reachesNow } from './data/ActivityDateRange';
import { ActivityDbHelper } from './data/ActivityDbHelper';

/** What was done on the linked vehicle, newest first, whichever days the history page shows. */
export async function getActivityHistory(): Promise<Activity[]> {
  const { activityReducer, auth } = store.getState();
  const { activityData, db, selectedActivityDateRange } = activityReducer;
  const userId = auth.user?.sub;
  const vehicleId = Number(auth.vehicle?.id);
  const activities =
    reachesNow(selectedActivityDateRange) || !db || !userId
      ? activityData
      : await ActivityDbHelper.loadActivitiesFromDB(
          db,
          userId,
          getDateRange(DateRanges.last7days),
          vehicleId,
        );
  return activities.filter(
    ({ actionId, vehicle }) => actionId !== FixedActionId.End && Number(vehicle?.id) === vehicleId,
  );
}
