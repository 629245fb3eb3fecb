import { requestForegroundPermissionsAsync } from 'expo-location';
import { getPermissionsAsync } from 'expo-notifications';
import { type Permission, PermissionsAndroid } from 'react-native';
import type { PermissionMap, PermissionName, PermissionStatus } from './permissions';
import { apiLevel } from './platformKind';

/** The API level with which a permission came. Older systems say that it is denied, and nobody could grant it. */
const firstLevels: { readonly [Name in PermissionName]?: number } = {
  ACCESS_BACKGROUND_LOCATION: 29,
  POST_NOTIFICATIONS: 33,
};

/** The system's own chooser hands over pictures without them, and the store refuses an app that declares them. */
const unneeded: readonly PermissionName[] = ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO'];

export async function checkMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) map[name] = settledStatus(name) ?? (await check(name));
  return map;
}

export async function requestMultiple(names: readonly PermissionName[]): Promise<PermissionMap> {
  const map: PermissionMap = {};
  for (const name of names) map[name] = settledStatus(name) ?? (await request(name));
  return map;
}

export async function checkNotifications(): Promise<PermissionStatus> {
  const { granted, canAskAgain } = await getPermissionsAsync();
  if (granted) return 'granted';
  return canAskAgain ? 'denied' : 'blocked';
}

/** The status of a permission about which there is nothing to ask. */
function settledStatus(name: PermissionName): PermissionStatus | undefined {
  if (unneeded.includes(name)) return 'granted';
  return apiLevel() < (firstLevels[name] ?? 0) ? 'unavailable' : undefined;
}

async function check(name: PermissionName): Promise<PermissionStatus> {
  // A driver can allow the location at all times and only roughly. Such positions show no drive.
  const needed: PermissionName[] =
    name === 'ACCESS_BACKGROUND_LOCATION' ? [name, 'ACCESS_FINE_LOCATION'] : [name];
  for (const one of needed) if (!(await PermissionsAndroid.check(systemName(one)))) return 'denied';
  return 'granted';
}

async function request(name: PermissionName): Promise<PermissionStatus> {
  // Offered only to apps that may use the location while they are open. Also asks for the precise location.
  if (name === 'ACCESS_BACKGROUND_LOCATION') await requestForegroundPermissionsAsync();
  const answer = await PermissionsAndroid.request(systemName(name));
  if (answer === 'granted') return check(name);
  return answer === 'never_ask_again' ? 'blocked' : answer;
}

const systemName = (name: PermissionName) => `android.permission.${name}` as Permission;
