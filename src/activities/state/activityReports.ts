import type { Activity } from '@/core/activity/Activity';
import { BFFClient } from '@/core/bff/BFFClient';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { takeTurns } from '@/core/utils/promises';
import { ActivityDbHelper } from '../data/ActivityDbHelper';
import { insertActivitySender } from '../data/insertActivitySender';

const inReportTurn = takeTurns();

/** Sends the reports of activities in their order, even if the app was ended before it could send them. */
export const activityReports = {
  /**
   * Reports the activities that are stored but not reported yet. Resolves with false when a report has to wait for the
   * next call.
   */
  sendOwed: (): AppThunk<Promise<boolean>> => (_dispatch, getState) => inReportTurn(() => sendOwed(getState)),

  /** Reports an activity that is not stored, after all stored ones. */
  send:
    (activity: Activity): AppThunk<Promise<void>> =>
    (_dispatch, getState) =>
      inReportTurn(async () => {
        await sendOwed(getState);
        await insertActivitySender(activity);
      }),
};

/** The id under which the driver's activities are stored. */
export const driverOf = ({ auth }: RootState): string => auth.user?.sub || 'unknown';

/** The id of a report that an older build has queued without one. The update of the queue's database has added it. */
const idFromOlderBuild = ({ id, actionId, startTime, latitude }: Activity): string =>
  JSON.stringify([id, actionId, startTime, latitude]);

async function sendOwed(getState: () => RootState): Promise<boolean> {
  const driver = driverOf(getState());
  try {
    const db = await ActivityDbHelper.initActivityDb();
    if (!db) return true;
    for (const { id, activity } of await ActivityDbHelper.getOwedReports(db, driver)) {
      // The report may already be in the queue, if the app was ended before it could delete the row here.
      const reportId = `activity report ${id}`;
      const isQueued = await BFFClient.isInQueue(reportId, idFromOlderBuild(activity));
      // If another driver has signed in meanwhile, the report would go out in his name.
      if (driverOf(getState()) !== driver) return true;
      if (!isQueued && !(await insertActivitySender(activity, reportId))) return false;
      await ActivityDbHelper.deleteOwedReport(db, id);
    }
  } catch (error) {
    logger.error(LogFeatures.ACTIVITIES, 'activityReports | reports have to wait: ', String(error));
  }
  return true;
}
