import { type NotificationEvent, type NotificationListener, pushEvent } from './NotificationEvent';

/**
 * No push service is set up for pages, and their notifications have no buttons. Events of the window stand in:
 *
 *     push                 detail: the data of a push
 *     notificationAnswer   detail: one of the list that `notificationsShown` brings, with `action` for a button
 */
export function listenToNotifications(listener: NotificationListener): void {
  const tell = (event: NotificationEvent) =>
    void listener({ ...event, foreground: document.visibilityState === 'visible' });
  window.addEventListener('push', (event) =>
    tell(pushEvent((event as CustomEvent).detail, String(Math.random()))),
  );
  window.addEventListener('notificationAnswer', (event) =>
    tell({ ...(event as CustomEvent<NotificationEvent>).detail, userInteraction: true }),
  );
}
