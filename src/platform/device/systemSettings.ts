import { ActivityAction, startActivityAsync } from 'expo-intent-launcher';
import { Linking, Platform } from 'react-native';

/** The app's own page in the system's settings. */
export function openAppSettings(): Promise<void> {
  return Linking.openSettings();
}

/** Opens the page on which the driver switches location on. On iPhones the app's own page leads there. */
export async function openLocationSettings(): Promise<void> {
  if (Platform.OS === 'android') await startActivityAsync(ActivityAction.LOCATION_SOURCE_SETTINGS);
  else await openAppSettings();
}
