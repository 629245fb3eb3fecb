import { BFFClient } from '../../core/bff/BFFClient';
import { BffMessage } from '../../core/bff/BffMessage';
import { driverBFFRoutes } from '../../core/bff/driverBFFRoutes';
import { httpActions } from '../../core/bff/httpConstants';
import { messagePriorities } from '../../core/bff/messagePriorities';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { Activity } from './Activity';
import { activityMessageTypes } from './activityMessageTypes';
import { getInsertActivityBody } from './getInsertActivityBody';

/** Reports the activity to the office. Resolves once the report waits in the queue; never rejects. */
export async function insertActivitySender(activity: Activity): Promise<void> {
  if (!activity.vehicle?.id) {
    logger.warn(
      LogFeatures.COMMUNICATION,
      'insertActivitySender | Not sending activity to server because of no vehicle linked for activity with actionId: ',
      activity.actionId,
    );
    return;
  }
  logger.info(
    LogFeatures.COMMUNICATION,
    'insertActivitySender | Sending activity/registration to server:',
    activity,
  );
  try {
    await BFFClient.sendMessage(
      new BffMessage(
        driverBFFRoutes.activities,
        getInsertActivityBody(activity),
        activityMessageTypes.insertActivity,
        activity,
        httpActions.post,
        messagePriorities.high,
      ),
    );
  } catch (error) {
    // Also without network, when the report waits in the queue.
    logger.error(
      LogFeatures.COMMUNICATION,
      'insertActivitySender | error when trying to send message ',
      error,
    );
  }
}
