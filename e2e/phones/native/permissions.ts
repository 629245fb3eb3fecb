import type { Device } from '../device/Device';

/** The driver allows everything, unless a road refuses it. */
const granted = { status: 'granted', granted: true, canAskAgain: true, expires: 'never' };
const refused = { ...granted, status: 'denied', granted: false, canAskAgain: false };

export const grants = (...kinds: string[]) => answering(() => granted, ...kinds);

export const picturePermissions = (device: Device) =>
  answering((kind) => (device.refused.has(kind) ? refused : granted), 'Camera', 'MediaLibrary');

/**
 * Like `LocationModule.kt` and `EXBaseLocationRequester.m` of expo-location: an approximate location counts as granted,
 * and only `accuracy` shows the difference. For the background, Android does not even report that.
 */
export function locationPermissions(device: Device) {
  const status = () => (device.isLocationAllowed ? granted : refused);
  const ofIos = () => ({
    ...status(),
    ios: { scope: 'always', accuracy: device.isLocationPrecise ? 'full' : 'reduced' },
  });
  const ofAndroid = () => ({
    ...status(),
    android: { accuracy: device.isLocationPrecise ? 'fine' : 'coarse' },
  });
  return device.os === 'ios'
    ? answering(ofIos, 'Foreground', 'Background')
    : { ...answering(ofAndroid, 'Foreground'), ...answering(status, 'Background') };
}

/** Like `PermissionsModule.kt` of React Native, on a system that refuses permissions which the app does not declare. */
export function permissionsAndroid(device: Device) {
  const isGranted = (name: string) =>
    !name.includes('READ_MEDIA') &&
    (device.isLocationAllowed || !name.includes('LOCATION')) &&
    (device.isLocationPrecise || !name.endsWith('ACCESS_FINE_LOCATION'));
  return {
    checkPermission: async (name: string) => isGranted(name),
    requestPermission: async (name: string) => (isGranted(name) ? 'granted' : 'never_ask_again'),
  };
}

function answering(answer: (kind: string) => object, ...kinds: string[]) {
  return Object.fromEntries(
    kinds.flatMap((kind) =>
      ['get', 'request'].map((verb) => [`${verb}${kind}PermissionsAsync`, async () => answer(kind)]),
    ),
  );
}
