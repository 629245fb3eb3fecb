import { getPendingResultAsync, type ImagePickerResult } from 'expo-image-picker';
import { Platform } from 'react-native';
import { keyValueStore } from '../storage/keyValueStore';
import { captureOwnerKey } from './captureOwnerKey';
import { type Picture, type PictureOptions, toPictures } from './media';

/**
 * Opens a camera or chooser for `owner`. Android often ends the app behind its camera, and then keeps the picture. So
 * the device remembers the owner until the capture is over.
 */
export async function captureFor<Result>(owner: string, capture: () => Promise<Result>): Promise<Result> {
  if (Platform.OS !== 'android') return capture();
  await keyValueStore.setItem(captureOwnerKey, owner);
  try {
    return await capture();
  } finally {
    await keyValueStore.removeItem(captureOwnerKey);
  }
}

const lostPicturesKey = 'lostPictures';

/** To be called before the app restarts itself: a picture taken while the screens were closed would be lost. */
export async function keepLostPictures(): Promise<void> {
  if (Platform.OS !== 'android' || !(await keyValueStore.getItem(captureOwnerKey))) return;
  const result = await getPendingResultAsync();
  if (result) await keyValueStore.setItem(lostPicturesKey, JSON.stringify(result));
}

/** Returns once the pictures that were taken for `owner` while the system had ended the app. */
export async function takeLostPictures(owner: string, options: PictureOptions = {}): Promise<Picture[]> {
  if (Platform.OS !== 'android' || (await keyValueStore.getItem(captureOwnerKey)) !== owner) return [];
  const kept = await keyValueStore.getItem(lostPicturesKey);
  const result: ImagePickerResult = kept ? JSON.parse(kept) : await getPendingResultAsync();
  if (!result || !('assets' in result)) return [];
  await keyValueStore.removeItem(captureOwnerKey);
  await keyValueStore.removeItem(lostPicturesKey);
  return toPictures(result, options);
}
