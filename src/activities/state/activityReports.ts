import type { Activity } from '@/core/activity/Activity';
import { BFFClient } from '@/core/bff/BFFClient';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { takeTurns } from '@/core/utils/promises';
import { ActivityDbHelper } from '../data/ActivityDbHelper';
import { insertActivitySender } from '../data/insertActivitySender';

const inReportTurn = takeTurns();

/** How the office hears of activities: in their order, also when the app was ended before it could tell. */
export const activityReports = {
  /**
   * Reports the activities that are stored and have not been reported. Those that cannot be reported now stay for the
   * next time. Tells whether none has to.
   */
  sendOwed: (): AppThunk<Promise<boolean>> => (_dispatch, getState) => inReportTurn(() => sendOwed(getState)),

  /** Reports an activity that is not stored, after all that are. */
  send:
    (activity: Activity): AppThunk<Promise<void>> =>
    (_dispatch, getState) =>
      inReportTurn(async () => {
        await sendOwed(getState);
        await insertActivitySender(activity);
      }),
};

/** Whose activities are stored and reported. */
export const driverOf = ({ auth }: RootState): string => auth.user?.sub || 'unknown';

/** The id that the update of the queue has given to reports from before they had one. */
const idFromOlderBuild = ({ id, actionId, startTime, latitude }: Activity): string =>
  JSON.stringify([id, actionId, startTime, latitude]);

async function sendOwed(getState: () => RootState): Promise<boolean> {
  const driver = driverOf(getState());
  try {
    const db = await ActivityDbHelper.initActivityDb();
    if (!db) return true;
    for (const { id, activity } of await ActivityDbHelper.getOwedReports(db, driver)) {
      // The app may have been ended when the report was in the queue already.
      const reportId = `activity report ${id}`;
      const isQueued = await BFFClient.isInQueue(reportId, idFromOlderBuild(activity));
      // Another driver may have signed in meanwhile, and the report would go out in his name.
      if (driverOf(getState()) !== driver) return true;
      if (!isQueued && !(await insertActivitySender(activity, reportId))) return false;
      await ActivityDbHelper.deleteOwedReport(db, id);
    }
  } catch (error) {
    logger.error(LogFeatures.ACTIVITIES, 'activityReports | reports have to wait: ', String(error));
  }
  return true;
}
