import type {
  LocalNotification,
  NotificationAuthorization,
  NotificationCategory,
  NotificationChannel,
  NotificationEvent,
} from './localNotifications';

const shown = new Map<string, { event: NotificationEvent; notice?: Notification }>();
const listeners = new Set<(event: NotificationEvent) => void>();

const mayShow = () => 'Notification' in window && Notification.permission === 'granted';

/** Browsers want a tap before they ask, and the start of the app must not wait for one. */
export async function requestUserPermission(): Promise<NotificationAuthorization> {
  return mayShow() ? 'authorized' : 'denied';
}

/** Browsers know only one kind of notifications. */
export async function createChannel(_channel: NotificationChannel): Promise<boolean> {
  return false;
}

export async function deleteChannel(_id: string): Promise<void> {}

export async function showLocalNotification(notification: LocalNotification): Promise<void> {
  const { title, message, playSound, userInfo = {}, ignoreInForeground } = notification;
  const foreground = document.visibilityState === 'visible';
  const id = String(notification.id);
  const event = { id, title, message, userInfo, foreground, userInteraction: false };
  const notice =
    mayShow() && !(foreground && ignoreInForeground)
      ? new Notification(title, { body: message, tag: id, silent: playSound === false })
      : undefined;
  notice?.addEventListener('click', () => {
    window.focus();
    shown.delete(id);
    tell({ ...event, userInteraction: true });
  });
  shown.set(id, { event, notice });
  if (foreground) tell(event);
}

export async function getDeliveredNotifications(): Promise<NotificationEvent[]> {
  return [...shown.values()].map(({ event }) => event);
}

export async function removeDeliveredNotifications(ids: readonly (number | string)[]): Promise<void> {
  for (const id of ids.map(String)) {
    shown.get(id)?.notice?.close();
    shown.delete(id);
  }
}

export function cancelAllLocalNotifications(): Promise<void> {
  return removeDeliveredNotifications([...shown.keys()]);
}

/** Notifications of a page have no buttons. */
export async function setNotificationCategories(
  _categories: readonly NotificationCategory[],
): Promise<void> {}

export function onNotification(listener: (event: NotificationEvent) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function tell(event: NotificationEvent): void {
  for (const listener of [...listeners]) listener(event);
}
