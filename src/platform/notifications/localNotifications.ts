import {
  AndroidImportance,
  cancelAllScheduledNotificationsAsync,
  dismissAllNotificationsAsync,
  dismissNotificationAsync,
  getPermissionsAsync,
  getPresentedNotificationsAsync,
  IosAuthorizationStatus,
  requestPermissionsAsync,
  scheduleNotificationAsync,
  setNotificationCategoryAsync,
  setNotificationChannelAsync,
} from 'expo-notifications';
import { carriedFieldsOf, type NotificationEvent } from './NotificationEvent';
import { readNotification } from './readNotification';

export interface LocalNotification {
  /** A notification with the same id is replaced. Without an id, none is. */
  id?: number | string;
  title: string;
  message: string;
  /** The labels of the buttons. */
  actions?: readonly string[];
  /** The buttons that do not open the app. */
  quietActions?: readonly string[];
  /** The channel by which the driver can change the behaviour of notifications in the system's settings. */
  channelId?: string;
  playSound?: boolean;
  /** Returned to the app when the driver taps the notification or one of its buttons. */
  userInfo?: Record<string, unknown>;
  /** Do not show the notification while the app is open. */
  ignoreInForeground?: boolean;
  /** Let all buttons open the app, including those of `quietActions`. */
  invokeApp?: boolean;
  /** Notifications of one group are shown together. */
  group?: string;
  /** Identifies the notification among those on screen. */
  tag?: string;
  /** Returned at a tap, together with `userInfo`. */
  payloadDetails?: object | false;
}

export interface NotificationCategory {
  id: string;
  buttons: { id: string; title: string; opensApp: boolean; isDestructive: boolean }[];
}

/** A category of notifications in the system's settings. Either all of its notifications have a sound, or none. */
export interface NotificationChannel {
  id: string;
  name: string;
  description: string;
  playSound: boolean;
}

export type NotificationAuthorization = 'authorized' | 'provisional' | 'denied';

/** Asks the driver for the permission to show notifications, unless he has decided already. */
export async function requestUserPermission(): Promise<NotificationAuthorization> {
  const known = await getPermissionsAsync();
  const { granted, ios } = known.granted || !known.canAskAgain ? known : await requestPermissionsAsync();
  if (ios?.status === IosAuthorizationStatus.PROVISIONAL) return 'provisional';
  return granted ? 'authorized' : 'denied';
}

/** Returns whether the system has channels. The sound of a channel can never be changed, not even by deleting it. */
export async function createChannel({
  id,
  name,
  description,
  playSound,
}: NotificationChannel): Promise<boolean> {
  const channel = await setNotificationChannelAsync(id, {
    name,
    description,
    importance: AndroidImportance.HIGH,
    // Without `sound`, the channel gets the system's default sound, which has no name.
    ...(!playSound && { sound: null }),
    enableVibrate: true,
  });
  return channel !== null;
}

export async function showLocalNotification(notification: LocalNotification): Promise<void> {
  const { id, title, message, actions = [], channelId, playSound, group, ignoreInForeground } = notification;
  const quietActions = notification.invokeApp ? [] : notification.quietActions;
  await scheduleNotificationAsync({
    identifier: id?.toString(),
    content: {
      title,
      body: message,
      // As JSON text: an iPhone drops lists and records that contain `null`, as events of the office do.
      data: { fields: JSON.stringify(carriedFieldsOf(notification)), ignoreInForeground },
      ...(actions.length > 0 && { categoryIdentifier: await categoryOf(actions, quietActions) }),
      ...(group && { threadIdentifier: group }),
      sound: playSound,
    },
    trigger: channelId ? { channelId } : null,
  });
}

/**
 * To be called after the driver has pressed a button of the notification. The system has opened the app, but leaves the
 * notification in its list.
 */
export function bringToFront(id: string): Promise<void> {
  return removeDeliveredNotifications([id]);
}

/** The notifications that are still in the system's list. */
export async function getDeliveredNotifications(): Promise<NotificationEvent[]> {
  return (await getPresentedNotificationsAsync()).map(readNotification);
}

export async function removeDeliveredNotifications(ids: readonly (number | string)[]): Promise<void> {
  for (const id of ids) await dismissNotificationAsync(String(id));
}

/** Also removes the notifications in the system's list. */
export async function cancelAllLocalNotifications(): Promise<void> {
  await cancelAllScheduledNotificationsAsync();
  await dismissAllNotificationsAsync();
}

export async function setNotificationCategories(categories: readonly NotificationCategory[]): Promise<void> {
  for (const { id, buttons } of categories) {
    await setNotificationCategoryAsync(
      id,
      buttons.map(({ id: identifier, title, opensApp, isDestructive }) => ({
        identifier,
        buttonTitle: title,
        options: { opensAppToForeground: opensApp, isDestructive },
      })),
    );
  }
}

/** Buttons belong to a category, so each set of labels needs its own. */
async function categoryOf(labels: readonly string[], quiet: readonly string[] = []): Promise<string> {
  const buttons = labels.map((title) => ({
    id: title,
    title,
    opensApp: !quiet.includes(title),
    isDestructive: false,
  }));
  const id = labels.join('|');
  await setNotificationCategories([{ id, buttons }]);
  return id;
}
