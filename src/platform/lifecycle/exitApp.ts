import { BackHandler } from 'react-native';

/** Closes the app. On an iPhone no app can close itself, and it stays open. */
export function exitApp(): void {
  BackHandler.exitApp();
}
