import type {
  LocalNotification,
  NotificationAuthorization,
  NotificationCategory,
  NotificationChannel,
  NotificationEvent,
} from './localNotifications';

/** For tests: what the system shows, how the driver answers the question, which categories and channels there are. */
export const localNotifications: {
  delivered: (NotificationEvent & { notification: LocalNotification })[];
  authorization: NotificationAuthorization;
  categories: readonly NotificationCategory[];
  channels: Map<string, NotificationChannel>;
} = { delivered: [], authorization: 'authorized', categories: [], channels: new Map() };

const listeners = new Set<(event: NotificationEvent) => void>();

/** For tests: the driver taps a notification, or presses one of its buttons. */
export function tapNotification(id: number | string, action?: string): void {
  const event = localNotifications.delivered.find((delivered) => delivered.id === String(id));
  if (!event) throw new Error(`There is no notification ${id}`);
  tell({ ...event, userInteraction: true, action });
}

export const requestUserPermission = async (): Promise<NotificationAuthorization> =>
  localNotifications.authorization;

export async function createChannel(channel: NotificationChannel): Promise<boolean> {
  // As Android does it.
  if (!localNotifications.channels.has(channel.id)) localNotifications.channels.set(channel.id, channel);
  return true;
}

export async function deleteChannel(id: string): Promise<void> {
  localNotifications.channels.delete(id);
}

export async function showLocalNotification(notification: LocalNotification): Promise<void> {
  const { title, message, userInfo = {} } = notification;
  const id = String(notification.id);
  await removeDeliveredNotifications([id]);
  const event = { id, title, message, userInfo, foreground: true, userInteraction: false };
  localNotifications.delivered.push({ ...event, notification });
  tell(event);
}

export const getDeliveredNotifications = async (): Promise<NotificationEvent[]> =>
  localNotifications.delivered;

export async function removeDeliveredNotifications(ids: readonly (number | string)[]): Promise<void> {
  const removed = ids.map(String);
  localNotifications.delivered = localNotifications.delivered.filter(({ id }) => !removed.includes(id));
}

export async function cancelAllLocalNotifications(): Promise<void> {
  localNotifications.delivered = [];
}

export async function setNotificationCategories(categories: readonly NotificationCategory[]): Promise<void> {
  localNotifications.categories = categories;
}

export function onNotification(listener: (event: NotificationEvent) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function tell(event: NotificationEvent): void {
  for (const listener of [...listeners]) listener(event);
}
