import { Alert } from 'react-native';

export interface DialogButton {
  text: string;
  style?: 'cancel' | 'destructive';
  onPress?: () => void;
}

/** A dialog over whatever is on the screen. One that is dismissible can also be left without a choice. */
export function showDialog(
  title: string,
  message: string,
  buttons: DialogButton[],
  dismissible = true,
): void {
  Alert.alert(title, message, buttons, { cancelable: dismissible });
}
