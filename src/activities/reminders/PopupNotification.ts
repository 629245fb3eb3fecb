import type { Translate } from 'component-kit/i18n/TranslateContext';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { type AnswerHandler, answerHandlers } from '@/core/notifications/answerHandlers';
import type { NotificationName } from '@/core/notifications/notificationConstants';
import { WORKFLOW_CHANNEL_ID } from '@/core/notifications/notificationConstants';
import { i18n } from '@/core/startup/i18n';
import {
  createChannel,
  removeDeliveredNotifications,
  showLocalNotification,
} from '@/platform/notifications/localNotifications';
import { preferencesStore } from '@/platform/storage/preferencesStore';

const group = trackingConstants.BACKGROUND_API_PREFERENCE;

/** A notification with a fixed id: showing it again replaces the one that is still there. */
export class PopupNotification {
  private t = i18n.t.bind(i18n) as Translate;

  /** `callback` gets the driver's answers, even to a notification that an earlier run of the app has shown. */
  constructor(
    readonly name: NotificationName,
    readonly id: number,
    callback?: AnswerHandler,
  ) {
    if (callback) answerHandlers.set(name, callback);
  }

  setTranslator(t: Translate): void {
    this.t = t;
  }

  /** `quietActions`: those of the buttons that do not open the app. */
  async show(
    title: string,
    message: string,
    actions: readonly string[],
    playSound = true,
    quietActions?: readonly string[],
  ): Promise<void> {
    // Android never changes the sound of a channel, so silent notifications have their own.
    const channelId = playSound ? WORKFLOW_CHANNEL_ID : `${WORKFLOW_CHANNEL_ID}-silent`;
    await this.createChannel(channelId, playSound);
    await this.hide();
    this.log(`show(). - playSound: ${playSound}`);
    await showLocalNotification({
      id: this.id,
      title,
      message,
      playSound,
      actions,
      quietActions,
      channelId,
      userInfo: { id: this.id, name: this.name },
    });
    await this.saveNotificationId(this.id);
  }

  /** Resolves with whether a notification was there. */
  async hide(): Promise<boolean> {
    const id = await this.getNotificationId();
    if (id === 0) return false;
    this.log('hide().');
    await this.saveNotificationId(0);
    await removeDeliveredNotifications([id]);
    return true;
  }

  async isRunning(): Promise<boolean> {
    return (await this.getNotificationId()) !== 0;
  }

  async createChannel(id: string, playSound = true): Promise<boolean> {
    const isCreated = await createChannel({
      id,
      name: this.t('popup.workflow_channel.name', 'Workflow notifications'),
      description: this.t(
        'popup.workflow_channel.description',
        'This channel groups all notifications for workflow',
      ),
      playSound,
    });
    this.log(`createChannel returned '${isCreated}'`);
    return isCreated;
  }

  async getNotificationId(): Promise<number> {
    return Number.parseInt((await preferencesStore.getData(this.storedKey, group)) ?? '', 10) || 0;
  }

  saveNotificationId(id: number): Promise<void> {
    return preferencesStore.setData(this.storedKey, String(id), group);
  }

  private get storedKey(): string {
    return `${this.name}_notificationId`;
  }

  private log(text: string): void {
    logger.debug(LogFeatures.GENERAL, `Notification | ${this.name} | ${text}`);
  }
}
