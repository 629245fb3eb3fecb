import { requestForegroundPermissionsAsync } from 'expo-location';
import { getPermissionsAsync } from 'expo-notifications';
import { type Permission, PermissionsAndroid } from 'react-native';
import type { PermissionMap, PermissionName, PermissionStatus } from './permissions';
import { apiLevel } from './platformKind';

/** The API level with which a permission came. Older systems say that it is denied, and nobody could grant it. */
const firstLevels: { readonly [Name in PermissionName]?: number } = {
  ACCESS_BACKGROUND_LOCATION: 29,
  READ_MEDIA_IMAGES: 33,
  READ_MEDIA_VIDEO: 33,
  POST_NOTIFICATIONS: 33,
};
const isKnown = (name: PermissionName) => apiLevel() >= (firstLevels[name] ?? 0);

export async function checkMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) {
    if (!isKnown(name)) map[name] = 'unavailable';
    else map[name] = (await PermissionsAndroid.check(systemName(name))) ? 'granted' : 'denied';
  }
  return map;
}

export async function requestMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) {
    if (!isKnown(name)) {
      map[name] = 'unavailable';
      continue;
    }
    // Offered only to apps that may use the location while they are open.
    if (name === 'ACCESS_BACKGROUND_LOCATION') await requestForegroundPermissionsAsync();
    const answer = await PermissionsAndroid.request(systemName(name));
    map[name] = answer === 'never_ask_again' ? 'blocked' : answer;
  }
  return map;
}

export async function checkNotifications(): Promise<PermissionStatus> {
  const { granted, canAskAgain } = await getPermissionsAsync();
  if (granted) return 'granted';
  return canAskAgain ? 'denied' : 'blocked';
}

const systemName = (name: PermissionName) => `android.permission.${name}` as Permission;
