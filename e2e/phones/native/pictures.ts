import { randomUUID } from 'node:crypto';
import { copyFileSync, readFileSync } from 'node:fs';
import type { AppProcess } from '../device/AppProcess';
import type { Device } from '../device/Device';
import { lenient } from './lenient';

const motif = 'assets/favicon.png';

/** The content of every photo, scan and drawing, as base64 text. */
export const playedPicture = readFileSync(motif, 'base64');

export function newPicture(device: Device) {
  const uri = `${device.appFolder}Library/Caches/${randomUUID()}.jpg`;
  copyFileSync(motif, device.fileAt(uri));
  return { uri, width: 4000, height: 3000, base64: playedPicture };
}

/**
 * Camera, gallery and document scanner. Each returns a picture at once, unless `staysInCamera` is set. Like
 * `ImagePickerModule.kt` of Expo, only one of them can be open, even after the screens that wait for it were closed. A
 * picture that was taken after Android has ended the app is kept for the next process.
 */
export function pictureModules(app: AppProcess, device: Device, permissions: object) {
  const give = (...assets: object[]) => ({ canceled: false, assets });
  let isAnythingOpen = false;
  const pick = () =>
    app.later(() => (isAnythingOpen ? { canceled: true, assets: null } : give(newPicture(device))));
  const openCamera = async () => {
    if (device.permissions.of('camera') !== 'granted')
      throw new app.global.Error('Missing camera permission');
    if (isAnythingOpen || !device.staysInCamera) return pick();
    device.isCameraOpen = isAnythingOpen = true;
    return new Promise(() => {});
  };
  const getPendingResultAsync = () =>
    app.later(() => {
      const { latePicture } = device;
      device.latePicture = undefined;
      return latePicture ? give(latePicture) : null;
    });
  const manipulate = (uri: string) => {
    const render = () => {
      // Throws when the picture no longer exists.
      readFileSync(device.fileAt(uri));
      return { width: 4000, height: 3000, saveAsync: () => app.later(() => newPicture(device)) };
    };
    const work: object = lenient({ renderAsync: () => app.later(render) }, () => work);
    return work;
  };
  return {
    ExponentImagePicker: {
      ...permissions,
      launchCameraAsync: openCamera,
      launchImageLibraryAsync: pick,
      getPendingResultAsync: device.os === 'android' ? getPendingResultAsync : undefined,
    },
    ExpoImageManipulator: { manipulate },
    ExpoCamera: {
      ...permissions,
      ViewPrototypes: {},
      isDocumentScannerAvailable: true,
      scanDocumentAsync: () => app.later(() => ({ pages: [newPicture(device).uri] })),
    },
  };
}
