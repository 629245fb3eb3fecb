import { ModuleViewType } from 'questionpath';
import { showActivities } from '@/activities/reminders/openActivitiesScreenFromPopup';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import {
  NotificationActions,
  NotificationCategories,
  NotificationNames,
  WORKFLOW_CHANNEL_ID,
} from '@/core/notifications/notificationConstants';
import { notificationSound } from '@/core/notifications/notificationSound';
import { launchView } from '@/core/pages/launchView';
import { i18n } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import { messagingActions } from '@/messaging/state/messagingActions';
import { bringToFront, removeDeliveredNotifications } from '@/platform/notifications/localNotifications';
import {
  type NotificationEvent,
  parseNotification,
  type ReceivedNotification,
} from '@/platform/notifications/NotificationEvent';
import { isShiftBeginning, returnToShift } from '@/questionpath/actions/shiftQuestions';

/** The `userInfo` of a notification that was made of a plain push. */
interface PushUserInfo {
  category?: string;
  payload?: { body?: string };
}

/** Milliseconds for which a loader covers the main screen while the button opens its page. */
const loaderTime = 2000;

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

/**
 * Handles the press of a button: the first opens the notification's page, the last dismisses the notification, and one
 * between them reads it aloud.
 */
export async function handleActions(received: ReceivedNotification): Promise<void> {
  try {
    logInfo('handle notification actions | actions | ', received);
    const notification = parseNotification(received);
    const { actions: labels, action, userInteraction } = notification;
    if (!labels) return;
    const { category, payload } = (notification.userInfo ?? {}) as PushUserInfo;
    handleReadOutLoad(action, payload?.body);
    if (!userInteraction || labels.length < 2) return;
    if (action === labels[0]) {
      store.dispatch(messagingActions.updateNotificationLoader({ showLoader: true }));
      // Not every page removes the loader, and the page of the notification may be switched off.
      setTimeout(() => store.dispatch(messagingActions.updateNotificationLoader({})), loaderTime);
      await invokeApplication(category, notification);
    } else if (labels.length === 3 && action === labels[1]) {
      // By its position the button is also recognised when its label is in another language than the app's present one.
      handleReadOutLoad(NotificationNames.readLoud, payload?.body);
      await invokeApplication(category, notification, true);
    } else if (action === labels.at(-1)) {
      await cancelNotification(notification);
    }
  } catch (error) {
    logger.info(
      LogFeatures.COMMUNICATION,
      'pushNotification | handlePushNotification | Failed to show',
      error,
    );
  }
}

/** Handles a tap on the notification itself, which opens the same page as its first button. */
export function handleTap({ userInfo }: NotificationEvent): void {
  void notificationSound.playNotification(WORKFLOW_CHANNEL_ID, true);
  navigateToModule((userInfo as PushUserInfo).category);
}

export function invokeApplication(
  category: string | undefined,
  { id }: ReceivedNotification,
  readOut = false,
) {
  navigateToModule(category, readOut);
  return bringToFront(String(id));
}

export function cancelNotification({ id }: ReceivedNotification): Promise<void> {
  logInfo(' | cancel notification function called ');
  return removeDeliveredNotifications([id]);
}

/** Opens the page for the category of a push. For the activities, the label of their button is accepted too. */
export function navigateToModule(category?: string, readOut = false): void {
  logInfo(category);
  // The driver answers the questions of the beginning shift first. The app shows the news after that.
  if (isShiftBeginning(store.getState())) return;
  void store.dispatch(returnToShift());
  if (readOut) store.dispatch(messagingActions.updateReadOutForMessage(true));
  const forActivities: (string | undefined)[] = [
    NotificationCategories.activities,
    NotificationActions.activities,
    i18n.t('pushNotification.actions.GotoActivities', 'Go to Activities'),
  ];
  if (category === NotificationCategories.planning) {
    openPlanningModule(true);
  } else if (category === NotificationCategories.messaging || readOut) {
    openMessagingModule(true, readOut);
  } else if (forActivities.includes(category)) {
    openActivitiesScreen(true);
  }
}

export function openActivitiesScreen(visible: boolean): void {
  logInfo('Notification | openActivitiesScreen: ', visible);
  showActivities(visible, store.dispatch);
}

export function openMessagingModule(origin: unknown, readOut = false): void {
  logInfo('Notification | openMessagingModule: ', origin);
  launchView(store.dispatch, ModuleViewType.MessagingModule, readOut);
}

export function openPlanningModule(origin: unknown): void {
  logInfo('Notification | openPlanningModule: ', origin);
  launchView(store.dispatch, ModuleViewType.PlanningModule);
}

/** Hands the text to the dialog that reads it aloud, if `action` is the button for that. */
export function handleReadOutLoad(action: string | undefined, text = ''): void {
  const forReading: (string | undefined)[] = [
    NotificationNames.readLoud,
    NotificationActions.readLoud,
    i18n.t('pushNotification.actions.readLoud', 'Read out Loud'),
  ];
  if (forReading.includes(action)) {
    store.dispatch(messagingActions.updatePushNotificationMessage({ message: { txt: text } }));
  }
}
