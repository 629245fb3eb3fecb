import {
  Accuracy,
  enableNetworkProviderAsync,
  getCurrentPositionAsync,
  hasServicesEnabledAsync,
} from 'expo-location';
import { Platform } from 'react-native';
import { checkMultiple } from '../device/permissions';
import { Listeners } from '../Listeners';

const listeners = new Listeners<boolean>();

/** Whether the location of an iPhone is on, and whether the app may use the precise location at all times. */
export async function isLocationEnabled(): Promise<{ isGranted: boolean; isAllowAlways: boolean }> {
  const { LOCATION_ALWAYS } = await checkMultiple(['LOCATION_ALWAYS']);
  return { isGranted: await hasServicesEnabledAsync(), isAllowAlways: LOCATION_ALWAYS === 'granted' };
}

/** Whether the device can determine its position at all. Android needs Google's services for it. */
export async function canFindPositions(): Promise<boolean> {
  if (Platform.OS !== 'android') return true;
  const request = { accuracy: Accuracy.Lowest, mayShowUserSettingsDialog: false };
  return getCurrentPositionAsync(request).then(
    () => true,
    // All other failures are temporary.
    (error: unknown) => !String(error).includes('LocationServices.API is not available on this device'),
  );
}

/** Asks the driver to switch on the location if it is off. Reports a refusal as false. */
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
