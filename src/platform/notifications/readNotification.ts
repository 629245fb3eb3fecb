import type { Notification, PushNotificationTrigger } from 'expo-notifications';
import { type CarriedFields, type NotificationEvent, ownEvent, pushEvent } from './NotificationEvent';

/** The trigger of a notification that a push service has brought; nothing for one that the app has made. */
export function pushTriggerOf({ request: { trigger } }: Notification): PushNotificationTrigger | undefined {
  return trigger && 'type' in trigger && trigger.type === 'push' ? trigger : undefined;
}

/** What a phone says of a notification, in the app's own form. */
export function readNotification(notification: Notification): NotificationEvent {
  const { identifier, content } = notification.request;
  const title = content.title ?? '';
  const message = content.body ?? '';
  const trigger = pushTriggerOf(notification);
  if (trigger) {
    const data = trigger.payload ?? trigger.remoteMessage?.data ?? content.data ?? {};
    const event = pushEvent(data, trigger.remoteMessage?.messageId ?? identifier);
    const channelId = event.channelId ?? trigger.remoteMessage?.notification?.channelId ?? undefined;
    return { ...event, title, message, channelId };
  }
  // A background task on Android gets the data as the JSON text in which the system has kept it.
  const data = content.data ?? JSON.parse((content as { dataString?: string }).dataString ?? '{}');
  // One that an earlier version of the app has shown has them side by side.
  const fields: CarriedFields = data.fields ? JSON.parse(data.fields) : data;
  return ownEvent(identifier, title, message, fields);
}
