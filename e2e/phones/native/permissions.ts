import type { Device } from '../device/Device';
import type { Permission } from '../device/Permissions';

/** The functions of Expo's modules for a permission. */
function expoFunctions(
  { permissions }: Device,
  name: string,
  permission: Permission,
  details?: () => object,
) {
  const answer = async () => {
    const decision = permissions.of(permission);
    const granted = decision === 'granted';
    const status = granted ? 'granted' : decision ? 'denied' : 'undetermined';
    return { status, granted, canAskAgain: decision !== 'blocked', expires: 'never', ...details?.() };
  };
  return {
    [`get${name}PermissionsAsync`]: answer,
    [`request${name}PermissionsAsync`]: () => permissions.request(permission).then(answer),
  };
}

export const picturePermissions = (device: Device) => ({
  ...expoFunctions(device, 'Camera', 'camera'),
  ...expoFunctions(device, 'MediaLibrary', 'photos'),
});

export const notificationPermissions = (device: Device) => expoFunctions(device, '', 'notifications');

/**
 * Like `LocationModule.kt` and `EXBaseLocationRequester.m` of expo-location: an approximate location counts as granted,
 * and only `accuracy` shows the difference. For the background, Android does not even report that.
 */
export function locationPermissions(device: Device) {
  const ofIos = () => ({ ios: { scope: 'always', accuracy: device.isLocationPrecise ? 'full' : 'reduced' } });
  const ofAndroid = () => ({ android: { accuracy: device.isLocationPrecise ? 'fine' : 'coarse' } });
  const isIos = device.os === 'ios';
  return {
    ...expoFunctions(device, 'Foreground', 'location', isIos ? ofIos : ofAndroid),
    ...expoFunctions(device, 'Background', 'locationAlways', isIos ? ofIos : undefined),
  };
}

/** The permissions that the app declares. Android refuses all others for good. */
const declared: Readonly<Record<string, Permission>> = {
  ACCESS_FINE_LOCATION: 'location',
  ACCESS_BACKGROUND_LOCATION: 'locationAlways',
  CAMERA: 'camera',
  CALL_PHONE: 'call',
  POST_NOTIFICATIONS: 'notifications',
};

/** Like `PermissionsModule.kt` of React Native. */
export function permissionsAndroid(device: Device) {
  const { permissions } = device;
  const find = (name: string) => declared[name.replace('android.permission.', '')];
  const isGranted = (name: string) => {
    const permission = find(name);
    const isWhole = device.isLocationPrecise || permission !== 'location';
    return !!permission && isWhole && permissions.of(permission) === 'granted';
  };
  return {
    checkPermission: async (name: string) => isGranted(name),
    requestPermission: async (name: string) => {
      const permission = find(name);
      if (isGranted(name)) return 'granted';
      if (permission) await permissions.request(permission);
      if (isGranted(name)) return 'granted';
      return permission && permissions.of(permission) === 'refused' ? 'denied' : 'never_ask_again';
    },
  };
}
