import { currentAppState } from '../lifecycle/appState';
import { type NotificationEvent, type NotificationListener, pushEvent } from './NotificationEvent';

let hear: NotificationListener | undefined;

export function listenToNotifications(listener: NotificationListener): void {
  hear = listener;
}

/** For tests: resolves when the app has dealt with it. */
export async function tellOfNotification(event: NotificationEvent): Promise<void> {
  await hear?.({ ...event, foreground: currentAppState() === 'active' });
}

/** For tests: a push arrives or, with `answer`, the driver answers one that the system has shown by itself. */
export const deliverPush = (data: Record<string, unknown>, answer?: { action?: string }): Promise<void> =>
  tellOfNotification({ ...pushEvent(data, JSON.stringify(data)), ...answer, userInteraction: !!answer });
