import { requestForegroundPermissionsAsync } from 'expo-location';
import { getPermissionsAsync } from 'expo-notifications';
import { type Permission, PermissionsAndroid } from 'react-native';
import type { PermissionMap, PermissionName, PermissionStatus } from './permissions';
import { apiLevel } from './platformKind';

/** The API level at which a permission was introduced. Older systems report it as denied, and cannot grant it. */
const firstLevels: { readonly [Name in PermissionName]?: number } = {
  ACCESS_BACKGROUND_LOCATION: 29,
  POST_NOTIFICATIONS: 33,
};

/** The system's chooser works without them, and the store refuses apps that declare them. */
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

/** The status of a permission that need not be asked for. */
function settledStatus(name: PermissionName): PermissionStatus | undefined {
  if (unneeded.includes(name)) return 'granted';
  return apiLevel() < (firstLevels[name] ?? 0) ? 'unavailable' : undefined;
}

async function check(name: PermissionName): Promise<PermissionStatus> {
  // The driver can allow the location at all times but only an approximate one, which cannot show a drive.
  const needed: PermissionName[] =
    name === 'ACCESS_BACKGROUND_LOCATION' ? [name, 'ACCESS_FINE_LOCATION'] : [name];
  for (const one of needed) if (!(await PermissionsAndroid.check(systemName(one)))) return 'denied';
  return 'granted';
}

async function request(name: PermissionName): Promise<PermissionStatus> {
  // Expo's requests pause the app for a moment even when there is nothing to ask.
  if ((await check(name)) === 'granted') return 'granted';
  // Android asks for this only when the app may use the location while it is open. Also asks for the precise location.
  if (name === 'ACCESS_BACKGROUND_LOCATION') await requestForegroundPermissionsAsync();
  const answer = await PermissionsAndroid.request(systemName(name));
  if (answer === 'granted') return check(name);
  return answer === 'never_ask_again' ? 'blocked' : answer;
}

const systemName = (name: PermissionName) => `android.permission.${name}` as Permission;
