import {
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  BackgroundNotificationTaskResult,
  clearLastNotificationResponse,
  DEFAULT_ACTION_IDENTIFIER,
  getLastNotificationResponse,
  type NotificationResponse,
  type NotificationTaskPayload,
  registerTaskAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { defineTask } from 'expo-task-manager';
import { currentAppState } from '../lifecycle/appState';
import { type NotificationEvent, type NotificationListener, pushEvent } from './NotificationEvent';
import { pushTriggerOf, readNotification } from './readNotification';

const taskName = 'NotificationEvents';
const remembered = 50;

/**
 * Hears each push, tap and button press once, also the one that has started the process. The system may do that
 * without any screen, so call this once, as soon as the app's code is loaded.
 */
export function listenToNotifications(listener: NotificationListener): void {
  // The system tells of some things in two ways, by a listener and by the task.
  let heard: string[] = [];
  const tell = async (key: string | undefined, event: NotificationEvent) => {
    if (key && heard.includes(key)) return;
    if (key) heard = [key, ...heard.slice(0, remembered)];
    await listener({ ...event, foreground: currentAppState() === 'active' });
  };
  const tellAnswer = ({ notification, actionIdentifier }: NotificationResponse) => {
    clearLastNotificationResponse();
    const action = actionIdentifier === DEFAULT_ACTION_IDENTIFIER ? undefined : actionIdentifier;
    const key = `${notification.request.identifier} ${notification.date} ${actionIdentifier}`;
    return tell(key, { ...readNotification(notification), userInteraction: true, action });
  };

  setNotificationHandler({
    handleNotification: async (notification) => {
      // An open app shows what a push brings in its own way.
      const isShown = !pushTriggerOf(notification) && !notification.request.content.data?.ignoreInForeground;
      // Android shows no banner for what may not sound. Whether it does is up to the notification and its channel.
      return {
        shouldShowBanner: isShown,
        shouldShowList: isShown,
        shouldPlaySound: isShown,
        shouldSetBadge: false,
      };
    },
  });

  defineTask<NotificationTaskPayload & { messageId?: string }>(taskName, async ({ data: payload }) => {
    if (!payload) return BackgroundNotificationTaskResult.Failed;
    if ('actionIdentifier' in payload) {
      await tellAnswer(payload);
    } else if (payload.messageId || !payload.aps?.alert || currentAppState() !== 'active') {
      // Only Android names its pushes. An open app on iOS hears those with an alert by the listener.
      const { dataString: _, ...fields } = payload.data;
      const data = payload.aps ? { ...fields, aps: payload.aps } : fields;
      await tell(payload.messageId, pushEvent(data, payload.messageId ?? String(Date.now())));
    }
    return BackgroundNotificationTaskResult.NoData;
  });
  // Without the task an open app still hears everything.
  registerTaskAsync(taskName).catch(() => undefined);

  addNotificationReceivedListener((notification) => {
    const trigger = pushTriggerOf(notification);
    if (trigger) void tell(trigger.remoteMessage?.messageId ?? undefined, readNotification(notification));
  });
  addNotificationResponseReceivedListener((answer) => void tellAnswer(answer));
  const answerAtStart = getLastNotificationResponse();
  if (answerAtStart) void tellAnswer(answerAtStart);
}
