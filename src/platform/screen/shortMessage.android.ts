import { ToastAndroid } from 'react-native';

export function showShortMessage(text: string): void {
  ToastAndroid.show(text, ToastAndroid.SHORT);
}
