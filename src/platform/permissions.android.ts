import { requestForegroundPermissionsAsync } from 'expo-location';
import { getPermissionsAsync } from 'expo-notifications';
import { type Permission, PermissionsAndroid } from 'react-native';
import type { PermissionMap, PermissionName, PermissionStatus } from './permissions';

export async function checkMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) {
    map[name] = (await PermissionsAndroid.check(systemName(name))) ? 'granted' : 'denied';
  }
  return map;
}

export async function requestMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) {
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
