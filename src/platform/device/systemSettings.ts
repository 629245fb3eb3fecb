import { ActivityAction, startActivityAsync } from 'expo-intent-launcher';
import { Linking, Platform } from 'react-native';

/** The page of the app in the system's settings. */
export function openAppSettings(): Promise<void> {
  return Linking.openSettings();
}

/** Opens the settings page with the switch for the location. On iPhones the app's page leads there. */
export async function openLocationSettings(): Promise<void> {
  if (Platform.OS === 'android') await startActivityAsync(ActivityAction.LOCATION_SOURCE_SETTINGS);
  else await openAppSettings();
}
