import { showDialog } from './dialogs';

/** A short text for the driver. Only Android has messages that disappear by themselves; elsewhere it is a dialog. */
export function showShortMessage(text: string): void {
  showDialog(text, '', [{ text: 'OK' }]);
}
