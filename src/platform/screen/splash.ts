import { hideAsync, preventAutoHideAsync } from 'expo-splash-screen';

/** Keeps the start picture until `hideSplash`, so that nobody sees an empty screen. Call it while loading. */
export function keepSplash(): void {
  preventAutoHideAsync().catch(() => undefined);
}

export function hideSplash(): void {
  hideAsync().catch(() => undefined);
}
