import { BackHandler } from 'react-native';

/** Closes the app. iPhones let no app close itself: there it stays on the page on view. */
export function exitApp(): void {
  BackHandler.exitApp();
}
