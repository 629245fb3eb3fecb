import { logger } from '@/core/logging/logger';
import { i18n } from '@/core/startup/i18n';
import { showDialog } from '@/platform/screen/dialogs';
import { showShortMessage } from '@/platform/screen/shortMessage';

export function showAlert(title: string, message: string): void {
  showDialog(title, message, [{ text: 'OK' }]);
}

/** Tells the driver that his text is neither sent nor kept for later. It still stands in its field. */
export function alertNotSent(): void {
  showShortMessage(i18n.t('logout.sendingFailed', 'The message was not sent. Please try again'));
}

/** Tells the driver that a page could not be loaded. */
export function alertNotLoaded(): void {
  showShortMessage(
    i18n.t('activity2point0.loadError.activityLoadError1', 'An error occurred while loading. ') +
      i18n.t('activity2point0.loadError.activityLoadError2', 'Please try again'),
  );
}

/** Tells the driver that a page is still to come. The tag names the page in the log. */
export function createNotImplementedWarning(tag: string): void {
  const onPress = () => logger.info(`${tag} | notImplementedWarning | OK Pressed`);
  showDialog('Not implemented', 'We are still in development of this feature.', [{ text: 'OK', onPress }]);
}
