import {
  AndroidImportance,
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  cancelAllScheduledNotificationsAsync,
  DEFAULT_ACTION_IDENTIFIER,
  deleteNotificationChannelAsync,
  dismissAllNotificationsAsync,
  dismissNotificationAsync,
  getPermissionsAsync,
  getPresentedNotificationsAsync,
  IosAuthorizationStatus,
  type Notification,
  requestPermissionsAsync,
  scheduleNotificationAsync,
  setNotificationCategoryAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { AppState } from 'react-native';

export interface LocalNotification {
  /** One with the same id takes its place; without one it stands alone. */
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
  /** Comes back when the driver taps it or presses a button. */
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

export interface NotificationEvent {
  id: string;
  title: string;
  message: string;
  userInfo: Record<string, unknown>;
  /** It arrived while the app was open. */
  foreground: boolean;
  /** The driver tapped it or pressed a button. */
  userInteraction: boolean;
  /** The button that was pressed. */
  action?: string;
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

const hiddenInForeground = 'ignoreInForeground';

setNotificationHandler({
  handleNotification: async ({ request }) => {
    const isShown = !request.content.data?.[hiddenInForeground];
    return {
      shouldShowBanner: isShown,
      shouldShowList: isShown,
      shouldPlaySound: false,
      shouldSetBadge: false,
    };
  },
});

/** Asks the driver for the permission to show notifications, unless that is settled already. */
export async function requestUserPermission(): Promise<NotificationAuthorization> {
  const known = await getPermissionsAsync();
  const { granted, ios } = known.granted || !known.canAskAgain ? known : await requestPermissionsAsync();
  if (ios?.status === IosAuthorizationStatus.PROVISIONAL) return 'provisional';
  return granted ? 'authorized' : 'denied';
}

/** Tells whether the system has such channels. One that it knows keeps its settings, so delete that first. */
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
    sound: playSound ? 'default' : null,
    enableVibrate: true,
  });
  return channel !== null;
}

export async function deleteChannel(id: string): Promise<void> {
  await deleteNotificationChannelAsync(id);
}

/** One with the same id takes the place of the one before. */
export async function showLocalNotification(notification: LocalNotification): Promise<void> {
  const { id, title, message, actions = [], quietActions, channelId, playSound, userInfo } = notification;
  await scheduleNotificationAsync({
    identifier: String(id),
    content: {
      title,
      body: message,
      data: { ...userInfo, [hiddenInForeground]: notification.ignoreInForeground ?? false },
      categoryIdentifier: actions.length > 0 ? await categoryOf(actions, quietActions) : undefined,
      sound: playSound,
    },
    trigger: channelId ? { channelId } : null,
  });
}

/** What is still in the system's list. */
export async function getDeliveredNotifications(): Promise<NotificationEvent[]> {
  return (await getPresentedNotificationsAsync()).map((notification) => toEvent(notification));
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

/** Hears each notification that arrives while the app is open, is tapped, or has a button pressed. */
export function onNotification(listener: (event: NotificationEvent) => void): () => void {
  const arrivals = addNotificationReceivedListener((notification) => listener(toEvent(notification)));
  const answers = addNotificationResponseReceivedListener(({ notification, actionIdentifier }) => {
    const action = actionIdentifier === DEFAULT_ACTION_IDENTIFIER ? undefined : actionIdentifier;
    listener({ ...toEvent(notification), userInteraction: true, action });
  });
  return () => {
    arrivals.remove();
    answers.remove();
  };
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

function toEvent({ request: { identifier, content } }: Notification): NotificationEvent {
  const { [hiddenInForeground]: _, ...userInfo } = content.data ?? {};
  return {
    id: identifier,
    title: content.title ?? '',
    message: content.body ?? '',
    userInfo,
    foreground: AppState.currentState === 'active',
    userInteraction: false,
  };
}
