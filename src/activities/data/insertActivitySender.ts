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
 * Reports the activity to the office. Resolves once the report waits in the queue, with false if it has to be sent
 * again. Never rejects. `owedAs`: the id of a report whose row in `owedReports` stays until the queue has the report.
 */
export async function insertActivitySender(activity: Activity, owedAs?: string): Promise<boolean> {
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
    const message = new BffMessage(
      driverBFFRoutes.activities,
      getInsertActivityBody(activity),
      activityMessageTypes.insertActivity,
      activity,
      httpActions.post,
      messagePriorities.high,
    );
    message.requestId = owedAs;
    message.isKeptBySender = owedAs !== undefined;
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
