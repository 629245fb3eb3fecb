import { randomUUID } from 'node:crypto';
import { copyFileSync, readFileSync } from 'node:fs';
import type { AppProcess } from '../device/AppProcess';
import type { Device } from '../device/Device';
import { lenient } from './lenient';

const motif = 'assets/favicon.png';

/** What every photo, scan and drawing shows, as base64. */
export const playedPicture = readFileSync(motif, 'base64');

export function newPicture(device: Device) {
  const uri = `${device.appFolder}Library/Caches/${randomUUID()}.jpg`;
  copyFileSync(motif, device.fileAt(uri));
  return { uri, width: 4000, height: 3000, base64: playedPicture };
}

/**
 * Camera, gallery and document scanner, each of which gives one picture at once, unless the driver takes his time. As in
 * `ImagePickerModule.kt` of Expo, nothing else opens until he is back, even if the screens have gone that wait for him,
 * and what he takes after Android has ended the app waits for the next process.
 */
export function pictureModules(app: AppProcess, device: Device, permissions: object) {
  const give = (...assets: object[]) => ({ canceled: false, assets });
  let isAnythingOpen = false;
  const pick = () =>
    app.later(() => (isAnythingOpen ? { canceled: true, assets: null } : give(newPicture(device))));
  const openCamera = async () => {
    if (device.refused.has('Camera')) throw new app.global.Error('Missing camera permission');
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
      // A picture that is gone cannot be worked on.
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
