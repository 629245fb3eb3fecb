import {
  getCameraPermissionsAsync,
  getMediaLibraryPermissionsAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker';
import {
  getBackgroundPermissionsAsync,
  type LocationPermissionResponse,
  requestBackgroundPermissionsAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import { getPermissionsAsync } from 'expo-notifications';

export type PermissionName =
  | 'ACCESS_FINE_LOCATION'
  | 'ACCESS_BACKGROUND_LOCATION'
  | 'CALL_PHONE'
  | 'CAMERA'
  | 'READ_EXTERNAL_STORAGE'
  | 'WRITE_EXTERNAL_STORAGE'
  | 'READ_MEDIA_IMAGES'
  | 'READ_MEDIA_VIDEO'
  | 'POST_NOTIFICATIONS'
  | 'LOCATION_ALWAYS'
  | 'PHOTO_LIBRARY';
export type PermissionStatus = 'granted' | 'denied' | 'blocked' | 'limited' | 'unavailable';
export type PermissionMap = { [Name in PermissionName | 'notification']?: PermissionStatus };

interface Answer {
  granted: boolean;
  canAskAgain: boolean;
  accessPrivileges?: 'all' | 'limited' | 'none';
}

/** Reads the statuses without asking the driver. */
export async function checkMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) map[name] = await check(name);
  return map;
}

/** Asks the driver for each permission that he can still grant, one after the other. */
export async function requestMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) map[name] = await request(name);
  return map;
}

/** Whether the driver allows notifications. Does not ask him. */
export async function checkNotifications(): Promise<PermissionStatus> {
  return toStatus(await getPermissionsAsync());
}

async function check(name: PermissionName): Promise<PermissionStatus> {
  switch (name) {
    case 'LOCATION_ALWAYS':
      return toLocationStatus(await getBackgroundPermissionsAsync());
    case 'CAMERA':
      return toStatus(await getCameraPermissionsAsync());
    case 'PHOTO_LIBRARY':
      return toStatus(await getMediaLibraryPermissionsAsync());
    default:
      return 'unavailable';
  }
}

async function request(name: PermissionName): Promise<PermissionStatus> {
  switch (name) {
    case 'LOCATION_ALWAYS':
      // The system asks for this only when the app may use the location while it is open.
      await requestForegroundPermissionsAsync();
      return toLocationStatus(await requestBackgroundPermissionsAsync());
    case 'CAMERA':
      return toStatus(await requestCameraPermissionsAsync());
    case 'PHOTO_LIBRARY':
      return toStatus(await requestMediaLibraryPermissionsAsync());
    default:
      return 'unavailable';
  }
}

/** The driver can allow the location at all times but only an approximate one, which cannot show a drive. */
function toLocationStatus(answer: LocationPermissionResponse): PermissionStatus {
  return answer.granted && answer.ios?.accuracy !== 'full' ? 'blocked' : toStatus(answer);
}

function toStatus({ granted, canAskAgain, accessPrivileges }: Answer): PermissionStatus {
  if (accessPrivileges === 'limited') return 'limited';
  if (granted) return 'granted';
  return canAskAgain ? 'denied' : 'blocked';
}
