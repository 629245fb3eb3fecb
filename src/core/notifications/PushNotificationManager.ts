import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { createChannel, showLocalNotification } from '@/platform/notifications/localNotifications';
import {
  type LocalNotificationPayload,
  pushNotificationConstant,
  WORKFLOW_CHANNEL_ID,
} from './notificationConstants';
import { notificationSound } from './notificationSound';

export const PUSH_NOTIFICATION_CHANNEL_ID = pushNotificationConstant.channelId;

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

let isChannelCreated = false;

/** Shows the notifications that the app makes of pushes. */
export const PushNotificationManager = {
  async createChannel(): Promise<void> {
    if (isChannelCreated) return;
    const { channelId: id, channelName: name, groupDescription: description } = pushNotificationConstant;
    isChannelCreated = await createChannel({ id, name, description, playSound: true });
  },

  /** The app's own sound plays, too, even if the notification stays hidden. Never rejects. */
  async showLocalNotification(payload: LocalNotificationPayload): Promise<void> {
    try {
      logInfo('showLocalNotification | notificationPayload | ', payload);
      await PushNotificationManager.createChannel();
      await showLocalNotification(payload);
      await notificationSound.playNotification(WORKFLOW_CHANNEL_ID, false);
    } catch (error) {
      logInfo('showLocalNotification | ', ' exception ', String(error));
    }
  },
};
