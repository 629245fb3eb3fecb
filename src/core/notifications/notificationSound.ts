import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { platformKind } from '@/platform/device/platformKind';
import { showDialog } from '@/platform/screen/dialogs';
import { playSound, stopSound } from '@/platform/sound/sound';
import { WORKFLOW_CHANNEL_ID } from './notificationConstants';

export const notificationSound = {
  /**
   * Plays the app's notification sound or stops it, unless the vehicle's settings or the driver want silence. A
   * `priority` of 1 goes over the driver's wish, so that a sound can also be stopped after he has switched sounds
   * off. All channels have the same sound. Never rejects.
   */
  async playNotification(_channelId = WORKFLOW_CHANNEL_ID, stop = false, priority = 0): Promise<void> {
    const { config, setting } = store.getState();
    const { eventSound } = config.general;
    if (eventSound === 'NoBeep' || (!setting.notificationSoundEnabled && priority !== 1)) return;
    try {
      if (stop) stopSound();
      else await playSound(eventSound === 'RepetitiveBeep');
    } catch (error) {
      logger.warn(LogFeatures.GENERAL, 'new Sound - error: ', String(error));
      if (platformKind() !== 'android') {
        showDialog('error', failureText(error), [{ text: 'OK' }]);
      }
    }
  },
};
