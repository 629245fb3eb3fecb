import type {
  LocalNotification,
  NotificationAuthorization,
  NotificationCategory,
  NotificationChannel,
} from './localNotifications';
import { type NotificationEvent, ownEvent } from './NotificationEvent';

const shown = new Map<string, { event: NotificationEvent; notice?: Notification }>();

const mayShow = () => 'Notification' in window && Notification.permission === 'granted';

/** Browsers ask for the permission only after a tap, and the start of the app cannot wait for that. */
export async function requestUserPermission(): Promise<NotificationAuthorization> {
  return mayShow() ? 'authorized' : 'denied';
}

/** Browsers have no channels. */
export async function createChannel(_channel: NotificationChannel): Promise<boolean> {
  return false;
}

export async function showLocalNotification(notification: LocalNotification): Promise<void> {
  const { title, message, playSound, ignoreInForeground } = notification;
  if (ignoreInForeground && document.visibilityState === 'visible') return;
  const id = String(notification.id ?? Math.random());
  const event = ownEvent(id, title, message, notification);
  const notice = mayShow()
    ? new Notification(title, { body: message, tag: id, silent: playSound === false })
    : undefined;
  notice?.addEventListener('click', () => {
    void bringToFront(id);
    window.dispatchEvent(new CustomEvent('notificationAnswer', { detail: event }));
  });
  shown.set(id, { event, notice });
  tellWhatIsShown();
}

export function bringToFront(id: string): Promise<void> {
  window.focus();
  return removeDeliveredNotifications([id]);
}

export async function getDeliveredNotifications(): Promise<NotificationEvent[]> {
  return [...shown.values()].map(({ event }) => event);
}

export async function removeDeliveredNotifications(ids: readonly (number | string)[]): Promise<void> {
  for (const id of ids.map(String)) {
    shown.get(id)?.notice?.close();
    shown.delete(id);
  }
  tellWhatIsShown();
}

export function cancelAllLocalNotifications(): Promise<void> {
  return removeDeliveredNotifications([...shown.keys()]);
}

/** Notifications of a page have no buttons. */
export async function setNotificationCategories(
  _categories: readonly NotificationCategory[],
): Promise<void> {}

/** For tests, which cannot read the system's list either. */
function tellWhatIsShown(): void {
  const detail = [...shown.values()].map(({ event }) => event);
  window.dispatchEvent(new CustomEvent('notificationsShown', { detail }));
}
