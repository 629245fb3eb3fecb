import { BFFClient } from '../../core/bff/BFFClient';
import { waitsForNetwork } from '../../core/bff/waitsForNetwork';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { Activity } from './Activity';
import { insertActivityMessage } from './insertActivityMessage';
import { isReported } from './isReported';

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
