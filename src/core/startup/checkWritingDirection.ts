import { showDialog } from '../../platform/dialogs';
import { restartApp } from '../../platform/restart';
import { isRightToLeft, setRightToLeft } from '../../platform/writingDirection';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { i18n } from './i18n';

/** Screens take another writing direction only at a start, so the driver is asked for one. */
export async function checkWritingDirection(languageCode: string): Promise<void> {
  const direction = i18n.dir(languageCode);
  const wantsRightToLeft = direction === 'rtl';
  logger.info(LogFeatures.GENERAL, 'i18n | language changed to ', languageCode);
  logger.info(LogFeatures.GENERAL, 'i18n | changing rtl to ', direction);
  logger.debug(LogFeatures.GENERAL, 'i18n | chosen language is ', wantsRightToLeft ? 'RTL' : languageCode);
  const isFitting = isRightToLeft() === wantsRightToLeft;
  if (!isFitting) {
    logger.info(LogFeatures.GENERAL, 'i18n | manager was ', wantsRightToLeft ? 'not RTL' : 'RTL');
  }
  // Also when the direction fits: a switch that was put off to the next start may wait to be taken back.
  await setRightToLeft(wantsRightToLeft);
  if (!isFitting) askForRestart();
}

function askForRestart(): void {
  showDialog(
    i18n.t('popup.change_language.title', 'Restart Application'),
    i18n.t(
      'popup.change_language.message',
      'We need to restart the Corvanta application in order to complete your language preference change.',
    ),
    [
      { text: i18n.t('popup.change_language.ok', 'OK'), onPress: restartApp },
      {
        text: i18n.t('popup.change_language.later', 'Restart later'),
        onPress: () => logger.info(LogFeatures.GENERAL, 'i18n | Cancel Pressed'),
      },
    ],
  );
}
