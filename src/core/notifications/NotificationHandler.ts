import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { type NotificationEvent, onNotification } from '@/platform/notifications/localNotifications';
import type { NotificationName } from './notificationConstants';

type TapHandler = (notification: NotificationEvent) => unknown;

const handlers = new Map<unknown, TapHandler>();
let isListening = false;

/** Brings the driver's answer to a notification to the part of the app that has shown it. */
export const NotificationHandler = {
  /** Hears taps on notifications whose `userInfo` has that name, and presses of their buttons. One handler a name. */
  attachNotification(name: NotificationName, handler: TapHandler): void {
    handlers.set(name, handler);
    if (!isListening) onNotification((notification) => void handleNotification(notification));
    isListening = true;
  },
};

async function handleNotification(notification: NotificationEvent): Promise<void> {
  const { name } = notification.userInfo;
  const handler = handlers.get(name);
  if (!handler || !notification.userInteraction) return;
  logger.info(LogFeatures.GENERAL, `NotificationHandler | ${name} | onNotification - calling handler`);
  try {
    await handler(notification);
  } catch (error) {
    logger.info(LogFeatures.PUSH_NOTIFICATION, ' on notification exception | ', String(error));
  }
}
