import { hideAsync, preventAutoHideAsync } from 'expo-splash-screen';

/**
 * Keeps the splash screen until `hideSplash`, so that the driver never sees an empty screen. Call it while the app's
 * code is being loaded.
 */
export function keepSplash(): void {
  preventAutoHideAsync().catch(() => undefined);
}

export function hideSplash(): void {
  hideAsync().catch(() => undefined);
}
