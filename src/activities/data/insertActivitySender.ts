import type { Activity } from '@/core/activity/Activity';
import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { waitsForNetwork } from '@/core/bff/sendFailures';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { isReported } from './activityKinds';
import { activityMessageTypes } from './activityMessageTypes';

/**
 * Reports the activity to the office. Resolves once the report waits in the queue; never rejects. Tells whether nothing is
 * left to report. A report that `isOwed` is stored with its activity, and stays there until then.
 */
export async function insertActivitySender(activity: Activity, { isOwed = false } = {}): Promise<boolean> {
  if (!isReported(activity)) {
    logger.warn(
      LogFeatures.COMMUNICATION,
      'insertActivitySender | Not sending activity to server because of no vehicle linked for activity with actionId: ',
      activity.actionId,
    );
    return true;
  }
  logger.info(
    LogFeatures.COMMUNICATION,
    'insertActivitySender | Sending activity/registration to server:',
    activity,
  );
  try {
    const message = insertActivityMessage(activity);
    message.isKeptBySender = isOwed;
    await BFFClient.sendMessage(message);
    return true;
  } catch (error) {
    logger.error(
      LogFeatures.COMMUNICATION,
      'insertActivitySender | error when trying to send message ',
      error,
    );
    return error === waitsForNetwork;
  }
}

/** The report of an activity to the office. */
export function insertActivityMessage(activity: Activity): BffMessage {
  return new BffMessage(
    driverBFFRoutes.activities,
    getInsertActivityBody(activity),
    activityMessageTypes.insertActivity,
    activity,
    httpActions.post,
    messagePriorities.high,
  );
}

/** The activity in the form that the backend takes, as JSON text. */
export function getInsertActivityBody(activity: Activity): string {
  const { actionId, vehicle, longitude, latitude, startTime, odoMeter } = activity;
  return JSON.stringify({
    actionId: String(actionId),
    vehicleId: String(vehicle?.id),
    location: { longitude, latitude },
    creationTimestamp: startTime?.toISOString(),
    odoMeter: odoMeter || undefined,
  });
}
