import { Alert } from 'react-native';
import { currentAppState, onAppStateChange } from '../lifecycle/appState';

export interface DialogButton {
  text: string;
  style?: 'cancel' | 'destructive';
  onPress?: () => void;
}

/** Android shows one dialog at a time. A new one would close the one before, even if the driver has not read it. */
const waiting: (() => void)[] = [];
let isOpen = false;

/** Shows a dialog over the app, after all earlier ones are closed. A dismissible one can be closed without a choice. */
export function showDialog(
  title: string,
  message: string,
  buttons: DialogButton[],
  dismissible = true,
): void {
  const closing = (onPress?: () => void) => () => {
    isOpen = false;
    onPress?.();
    showNext();
  };
  const answers = buttons.map((button) => ({ ...button, onPress: closing(button.onPress) }));
  waiting.push(() => Alert.alert(title, message, answers, { cancelable: dismissible, onDismiss: closing() }));
  showNext();
}

/** While the app is not open, the dialog would be lost and never report that it was closed. */
function showNext(): void {
  if (isOpen || currentAppState() !== 'active') return;
  const show = waiting.shift();
  isOpen = show !== undefined;
  show?.();
}

onAppStateChange(showNext);
