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
  /** A notification with the same id replaces the earlier one. Without an id it stands alone. */
  id?: number | string;
  title: string;
  message: string;
  /** Labels of its buttons. */
  actions?: readonly string[];
  /** Those of the buttons that do not open the app. */
  quietActions?: readonly string[];
  /** Where the system lets the driver choose by kind how notifications behave. */
  channelId?: string;
  playSound?: boolean;
  /** The app gets it back when the driver taps the notification or presses a button. */
  userInfo?: Record<string, unknown>;
  /** Stays hidden while the app is open. */
  ignoreInForeground?: boolean;
  /** Whether every button opens the app, the quiet ones too. */
  invokeApp?: boolean;
  /** Those of one group are shown together. */
  group?: string;
  /** By this it is found again among those that are shown. */
  tag?: string;
  /** Comes back with a tap, beside `userInfo`. */
  payloadDetails?: object | false;
}

export interface NotificationCategory {
  id: string;
  buttons: { id: string; title: string; opensApp: boolean; isDestructive: boolean }[];
}

/** A kind of notifications in the system's settings. It sounds, or does not, for all of its notifications. */
export interface NotificationChannel {
  id: string;
  name: string;
  description: string;
  playSound: boolean;
}

export type NotificationAuthorization = 'authorized' | 'provisional' | 'denied';

/** Asks the driver for the permission to show notifications, unless that is settled already. */
export async function requestUserPermission(): Promise<NotificationAuthorization> {
  const known = await getPermissionsAsync();
  const { granted, ios } = known.granted || !known.canAskAgain ? known : await requestPermissionsAsync();
  if (ios?.status === IosAuthorizationStatus.PROVISIONAL) return 'provisional';
  return granted ? 'authorized' : 'denied';
}

/** Tells whether the system has such channels. One that it has ever known keeps its sound, even after a deletion. */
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
    // The system's own sound has no name: it is what a channel gets that names none.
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
      // An iPhone keeps no list or record with a `null` in it, and events of the office have some.
      data: { fields: JSON.stringify(carriedFieldsOf(notification)), ignoreInForeground },
      ...(actions.length > 0 && { categoryIdentifier: await categoryOf(actions, quietActions) }),
      ...(group && { threadIdentifier: group }),
      sound: playSound,
    },
    trigger: channelId ? { channelId } : null,
  });
}

/**
 * To be called after a press of one of its buttons. The system has then opened the app and closed its list, but leaves
 * the notification there.
 */
export function bringToFront(id: string): Promise<void> {
  return removeDeliveredNotifications([id]);
}

/** What is still in the system's list. */
export async function getDeliveredNotifications(): Promise<NotificationEvent[]> {
  return (await getPresentedNotificationsAsync()).map(readNotification);
}

export async function removeDeliveredNotifications(ids: readonly (number | string)[]): Promise<void> {
  for (const id of ids) await dismissNotificationAsync(String(id));
}

/** Also clears those that were delivered. */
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

/** Buttons belong to a category, so every set of labels gets one. */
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
