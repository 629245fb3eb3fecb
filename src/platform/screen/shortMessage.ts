import { showDialog } from './dialogs';

/** One line for the driver. Only Android has a kind that goes away by itself. */
export function showShortMessage(text: string): void {
  showDialog(text, '', [{ text: 'OK' }]);
}
