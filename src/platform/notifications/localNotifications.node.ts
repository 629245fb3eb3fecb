import type {
  LocalNotification,
  NotificationAuthorization,
  NotificationCategory,
  NotificationChannel,
} from './localNotifications';
import { type NotificationEvent, ownEvent } from './NotificationEvent';
import { tellOfNotification } from './notificationEvents.node';

/** For tests: the notifications on screen, the driver's permission, and the categories and channels. */
export const localNotifications: {
  delivered: (NotificationEvent & { notification: LocalNotification })[];
  authorization: NotificationAuthorization;
  categories: readonly NotificationCategory[];
  channels: Map<string, NotificationChannel>;
} = { delivered: [], authorization: 'authorized', categories: [], channels: new Map() };

/** For tests: the driver taps a notification, or presses one of its buttons. */
export function tapNotification(id: number | string, action?: string): Promise<void> {
  const event = localNotifications.delivered.find((delivered) => delivered.id === String(id));
  if (!event) throw new Error(`There is no notification ${id}`);
  return tellOfNotification({ ...event, userInteraction: true, action });
}

export const requestUserPermission = async (): Promise<NotificationAuthorization> =>
  localNotifications.authorization;

export async function createChannel(channel: NotificationChannel): Promise<boolean> {
  // Like Android, which keeps the settings of an existing channel.
  if (!localNotifications.channels.has(channel.id)) localNotifications.channels.set(channel.id, channel);
  return true;
}

export async function showLocalNotification(notification: LocalNotification): Promise<void> {
  const id = String(notification.id ?? Math.random());
  await removeDeliveredNotifications([id]);
  const event = ownEvent(id, notification.title, notification.message, notification);
  localNotifications.delivered.push({ ...event, notification });
}

export const bringToFront = (id: string): Promise<void> => removeDeliveredNotifications([id]);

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
