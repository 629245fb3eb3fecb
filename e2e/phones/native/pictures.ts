import { randomUUID } from 'node:crypto';
import { copyFileSync, readFileSync } from 'node:fs';
import type { AppProcess } from '../device/AppProcess';
import type { Device } from '../device/Device';
import { lenient } from './lenient';

const motif = 'assets/favicon.png';

/** What every photo, scan and drawing shows, as base64. */
export const playedPicture = readFileSync(motif, 'base64');

/** Camera, gallery and document scanner, each of which gives one picture at once. */
export function pictureModules(app: AppProcess, device: Device, permissions: object) {
  const newPicture = () => {
    const uri = `${device.appFolder}Library/Caches/${randomUUID()}.jpg`;
    copyFileSync(motif, device.fileAt(uri));
    return { uri, width: 4000, height: 3000, base64: playedPicture };
  };
  const pick = () => app.later(() => ({ canceled: false, assets: [newPicture()] }));
  const manipulate = (uri: string) => {
    const render = () => {
      // A picture that is gone cannot be worked on.
      readFileSync(device.fileAt(uri));
      return { width: 4000, height: 3000, saveAsync: () => app.later(newPicture) };
    };
    const work: object = lenient({ renderAsync: () => app.later(render) }, () => work);
    return work;
  };
  return {
    ExponentImagePicker: { ...permissions, launchCameraAsync: pick, launchImageLibraryAsync: pick },
    ExpoImageManipulator: { manipulate },
    ExpoCamera: {
      ...permissions,
      ViewPrototypes: {},
      isDocumentScannerAvailable: true,
      scanDocumentAsync: () => app.later(() => ({ pages: [newPicture().uri] })),
    },
  };
}
