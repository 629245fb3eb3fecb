import { NOTIFICATION_TOKEN } from '@/chat/state/chatCodes';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { type AnswerHandler, answerHandlers } from '@/core/notifications/answerHandlers';
import {
  type NotificationName,
  NotificationNames,
  pushNotificationConstant,
  WORKFLOW_CHANNEL_ID,
} from '@/core/notifications/notificationConstants';
import { notificationSound } from '@/core/notifications/notificationSound';
import { pubnubActions } from '@/core/realtime/state/pubnubActions';
import { store } from '@/core/store/store';
import {
  noNewData,
  parseNotification,
  type ReceivedNotification,
} from '@/platform/notifications/NotificationEvent';
import { onPushToken } from '@/platform/notifications/pushToken';
import { setSecret } from '@/platform/storage/secureStore';
import { handleActions } from './notificationButtons';
import { isFleetEvent } from './Push';
import { handleReceivedNotificationMessage } from './receivedPushHandler';

type Registration = string | { token?: string };

const { GENERAL, PUSH_NOTIFICATION } = LogFeatures;

/** Receives all pushes, taps on notifications, presses of their buttons, and the device's push token. */
class SingleNotificationHandler {
  private _onRegister?: (registration: Registration) => void;

  /**
   * Registers with the push service, which must not happen before the driver has accepted the privacy policy. Returns
   * the function that stops listening.
   */
  init(): () => void {
    return onPushToken(
      (token) => this.onRegister(token),
      (error) => this.onRegistrationError(error),
    );
  }

  /** Sets the handler for taps on the app's own notifications with this name, and for presses of their buttons. */
  attachNotification(name: NotificationName, handler: AnswerHandler): void {
    answerHandlers.set(name, handler);
  }

  detachNotification(name: NotificationName): void {
    answerHandlers.delete(name);
  }

  attachRegister(callback: (registration: Registration) => void): void {
    this._onRegister = callback;
  }

  async onNotification(notification: ReceivedNotification): Promise<void> {
    logger.info(PUSH_NOTIFICATION, notification);
    // The name of an event of the fleet platform is not that of one of the app's own notifications.
    const isNamed = !isFleetEvent(notification) && nameOf(notification) !== undefined;
    if (isNamed || (await handleReceivedNotificationMessage(notification))) {
      await this.callHandler(notification);
    }
    if (!notification.foreground) notification.finish?.(noNewData);
  }

  private async callHandler(received: ReceivedNotification): Promise<void> {
    if (!received.userInfo) return;
    try {
      const notification = parseNotification(received);
      const name = nameOf(notification);
      const handler = answerHandlers.get(name);
      if (!handler) return;
      logger.info(GENERAL, `NotificationHandler | ${name} | onNotification - calling handler`);
      await handler(notification);
    } catch (error) {
      logger.info(PUSH_NOTIFICATION, ' on notification exception | ', String(error));
    }
  }

  /** Called when the driver has pressed a button while the app was not open. */
  onHeadlessActionHandler({ notification }: { notification: ReceivedNotification }): Promise<void> {
    const { name } = notification.data;
    logger.info(`NotificationHandler | ${name} | onHeadlessActionHandler() - data: `, notification);
    return this.onAction(notification);
  }

  /** Called when the driver has pressed a button of one of the app's own notifications. */
  async onAction(received: ReceivedNotification): Promise<void> {
    try {
      const notification = parseNotification(received);
      if (notification.channelId !== pushNotificationConstant.channelId) {
        await this.onNotification(notification);
      } else if (notification.userInfo?.name === NotificationNames.pushNotification) {
        void notificationSound.playNotification(WORKFLOW_CHANNEL_ID, true);
        await handleActions(notification);
      }
    } catch (error) {
      logger.info(PUSH_NOTIFICATION, 'onActions | exception ', String(error));
    }
  }

  onRegister(registration: Registration): void {
    this._onRegister?.(registration);
    const logFailure = (error: unknown) => logger.debug(PUSH_NOTIFICATION, 'exception |', String(error));
    try {
      const token = typeof registration === 'object' ? registration.token : registration;
      logger.debug(PUSH_NOTIFICATION, 'notificationToken |', token && '...');
      if (!token) return;
      store.dispatch(pubnubActions.updateRegistrationToken(token));
      setSecret(NOTIFICATION_TOKEN, token).catch(logFailure);
    } catch (error) {
      logFailure(error);
    }
  }

  onRegistrationError(error: unknown): void {
    logger.error(GENERAL, 'NotificationHandler | onRegistration error received: ', error);
  }
}

const nameOf = ({ data, userInfo }: ReceivedNotification): unknown =>
  data.name || (typeof userInfo === 'object' ? userInfo.name : undefined) || undefined;

export const NotificationHandler = new SingleNotificationHandler();
