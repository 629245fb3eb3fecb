import {
  enableNetworkProviderAsync,
  getBackgroundPermissionsAsync,
  hasServicesEnabledAsync,
} from 'expo-location';
import { Platform } from 'react-native';
import { Listeners } from '../Listeners';

const listeners = new Listeners<boolean>();

/** Whether the app may use the location, and whether it may at all times. */
export async function isLocationEnabled(): Promise<{ isGranted: boolean; isAllowAlways: boolean }> {
  const { granted } = await getBackgroundPermissionsAsync();
  return { isGranted: await hasServicesEnabledAsync(), isAllowAlways: granted };
}

/** Asks the driver to switch location on when it is off. A refusal is reported as false. */
export async function checkForGpsState(): Promise<void> {
  if (Platform.OS !== 'android' || (await hasServicesEnabledAsync())) return;
  const isOn = await enableNetworkProviderAsync().then(
    () => true,
    () => false,
  );
  listeners.tell(isOn);
}

export function onGpsState(listener: (isOn: boolean) => void): () => void {
  return listeners.add(listener);
}
