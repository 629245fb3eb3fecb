import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import type { Activity } from '@/core/activity/Activity';
import { reachesNow } from '@/core/activity/ActivityDateRange';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { store } from '@/core/store/store';
import { ActivityDbHelper } from './data/ActivityDbHelper';

/**
 * The driver's activities of the last days on the linked vehicle, newest first, even if the history page shows other
 * days.
 */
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
  return (
    activities
      .filter(({ actionId, vehicle }) => actionId !== FixedActionId.End && Number(vehicle?.id) === vehicleId)
      // Not by their times: the clock may have been put back.
      .sort((one, other) => (other.id ?? 0) - (one.id ?? 0))
  );
}
