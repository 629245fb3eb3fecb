import { Alert } from 'react-native';
import { currentAppState, onAppStateChange } from '../lifecycle/appState';

export interface DialogButton {
  text: string;
  style?: 'cancel' | 'destructive';
  onPress?: () => void;
}

/** Android shows one at a time, and a new one closes the one before, whether it was read or not. */
const waiting: (() => void)[] = [];
let isOpen = false;

/** A dialog over whatever is on the screen, after those before it. One that is dismissible can also be left without a choice. */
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

/** Without a screen it would be lost, and nobody would hear that it is over. */
function showNext(): void {
  if (isOpen || currentAppState() !== 'active') return;
  const show = waiting.shift();
  isOpen = show !== undefined;
  show?.();
}

onAppStateChange(showNext);
