import { logger } from '@/core/logging/logger';
import { showDialog } from '@/platform/screen/dialogs';

export function showAlert(title: string, message: string): void {
  showDialog(title, message, [{ text: 'OK' }]);
}

/** Answers a control that leads nowhere; the tag says which one in the log. */
export function createNotImplementedWarning(tag: string): void {
  const onPress = () => logger.info(`${tag} | notImplementedWarning | OK Pressed`);
  showDialog('Not implemented', 'We are still in development of this feature.', [{ text: 'OK', onPress }]);
}
