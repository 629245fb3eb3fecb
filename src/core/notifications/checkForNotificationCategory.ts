import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { i18n } from '@/core/startup/i18n';
import { noteForcedSignOut } from './forcedSignOut';
import { notificationCategory } from './notificationConstants';

/**
 * The labels of the buttons under a notification; nothing without a category. Also notes a forced sign-out, which
 * follows when the driver opens the app.
 */
export async function checkForNotificationCategory(category = ''): Promise<string[] | undefined> {
  logger.info(LogFeatures.PUSH_NOTIFICATION, ' checkNotificationCategory | category ', category);
  if (!category) return undefined;
  try {
    const cancel = () => i18n.t('pushNotification.actions.cancel', 'Cancel');
    switch (category) {
      case notificationCategory.activities:
        return [i18n.t('pushNotification.actions.GotoActivities', 'Go to Activities'), cancel()];
      case notificationCategory.planning:
        return [i18n.t('pushNotification.actions.GotoPlanning', 'Go to Planning'), cancel()];
      case notificationCategory.messaging:
        return [
          i18n.t('pushNotification.actions.GotoMessaging', 'Go to Messaging'),
          i18n.t('pushNotification.actions.readLoud', 'Read out Loud'),
          cancel(),
        ];
      case notificationCategory.forceLogout:
        await noteForcedSignOut();
        return [];
      default:
        return [];
    }
  } catch (error) {
    logger.info(LogFeatures.PUSH_NOTIFICATION, ' exception category | ', String(error));
    return undefined;
  }
}
