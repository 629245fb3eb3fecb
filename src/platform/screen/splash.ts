import { hideAsync, preventAutoHideAsync } from 'expo-splash-screen';

/**
 * Keeps the start picture until `hideSplash`, so that nobody sees an empty screen. Call it while the app's code is
 * loading.
 */
export function keepSplash(): void {
  preventAutoHideAsync().catch(() => undefined);
}

export function hideSplash(): void {
  hideAsync().catch(() => undefined);
}
