import type { CodeOnDemand } from '@/core/screens/CodeOnDemand';
import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';
import { listenToNotifications } from '@/platform/notifications/notificationEvents';

/**
 * Handles pushes and presses of notification buttons, which can start the app with or without a screen. `work`: the
 * code that handles them, which is loaded for that.
 */
export function wakeForNotifications(
  work: CodeOnDemand<{ receiveNotification(event: NotificationEvent): Promise<void> }>,
): void {
  listenToNotifications(async (event) => {
    await work.load();
    await work.module?.receiveNotification(event);
  });
}
