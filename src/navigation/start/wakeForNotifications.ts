import type { CodeOnDemand } from '@/core/screens/CodeOnDemand';
import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';
import { listenToNotifications } from '@/platform/notifications/notificationEvents';

/** A push or a notification's button can start the app, with or without a screen. `work` is the code that acts on it. */
export function wakeForNotifications(
  work: CodeOnDemand<{ receiveNotification(event: NotificationEvent): Promise<void> }>,
): void {
  listenToNotifications(async (event) => {
    await work.load();
    await work.module?.receiveNotification(event);
  });
}
