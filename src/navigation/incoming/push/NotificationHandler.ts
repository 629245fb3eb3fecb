import { NOTIFICATION_TOKEN } from '@/chat/state/chatCodes';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import {
  type NotificationName,
  NotificationNames,
  pushNotificationConstant,
  WORKFLOW_CHANNEL_ID,
} from '@/core/notifications/notificationConstants';
import { notificationSound } from '@/core/notifications/notificationSound';
import { pubnubActions } from '@/core/realtime/state/pubnubActions';
import { store } from '@/core/store/store';
import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';
import { onPushToken } from '@/platform/notifications/pushToken';
import { setSecret } from '@/platform/storage/secureStore';
import { handleActions } from './notificationButtons';
import { isFleetEvent } from './Push';
import { handleReceivedNotificationMessage } from './receivedPushHandler';

type Registration = string | { token?: string };

const { GENERAL, PUSH_NOTIFICATION } = LogFeatures;

/** The one door through which pushes, taps, button presses and the device's push token come into the app. */
class SingleNotificationHandler {
  private readonly _onNotificationHandlers = new Map<unknown, (notification: NotificationEvent) => unknown>();
  private _onRegister?: (registration: Registration) => void;

  /**
   * Asks the push service for the device's address, which must not happen before the driver has accepted the privacy
   * policy. Returns what ends it.
   */
  init(): () => void {
    return onPushToken(
      (token) => this.onRegister(token),
      (error) => this.onRegistrationError(error),
    );
  }

  /** Hears taps on the app's own notifications of that name, and presses of their buttons. One handler a name. */
  attachNotification(name: NotificationName, handler: (notification: NotificationEvent) => unknown): void {
    this._onNotificationHandlers.set(name, handler);
  }

  detachNotification(name: NotificationName): void {
    this._onNotificationHandlers.delete(name);
  }

  attachRegister(callback: (registration: Registration) => void): void {
    this._onRegister = callback;
  }

  async onNotification(notification: NotificationEvent): Promise<void> {
    logger.info(PUSH_NOTIFICATION, notification);
    // The name of a fleet platform's event says what has happened, not who is to hear it.
    const name = isFleetEvent(notification)
      ? undefined
      : notification.data.name || notification.userInfo?.name;
    if (!name) {
      await handleReceivedNotificationMessage(notification);
      return;
    }
    const handler = this._onNotificationHandlers.get(name);
    if (!handler || !notification.userInfo) return;
    try {
      logger.info(GENERAL, `NotificationHandler | ${name} | onNotification - calling handler`);
      await handler(notification);
    } catch (error) {
      logger.info(PUSH_NOTIFICATION, ' on notification exception | ', String(error));
    }
  }

  /** The driver has pressed a button of one of the app's own notifications. */
  async onAction(notification: NotificationEvent): Promise<void> {
    try {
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

export const NotificationHandler = new SingleNotificationHandler();
