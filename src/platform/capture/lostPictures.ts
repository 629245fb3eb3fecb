import { getPendingResultAsync, type ImagePickerResult } from 'expo-image-picker';
import { Platform } from 'react-native';
import { keyValueStore } from '../storage/keyValueStore';
import { captureOwnerKey } from './captureOwnerKey';
import { type Picture, type PictureOptions, toPictures } from './media';

/**
 * Opens a camera or chooser for someone. Android likes to end an app behind its camera, and then keeps what was taken:
 * until the capture is over, the device has in mind whom it is for.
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

/** To be called before the app restarts itself: what was taken while its screens were closed goes with the restart. */
export async function keepLostPictures(): Promise<void> {
  if (Platform.OS !== 'android' || !(await keyValueStore.getItem(captureOwnerKey))) return;
  const result = await getPendingResultAsync();
  if (result) await keyValueStore.setItem(lostPicturesKey, JSON.stringify(result));
}

/** Gives, once, what was taken for this owner when the system ended the app meanwhile. */
export async function takeLostPictures(owner: string, options: PictureOptions = {}): Promise<Picture[]> {
  if (Platform.OS !== 'android' || (await keyValueStore.getItem(captureOwnerKey)) !== owner) return [];
  const kept = await keyValueStore.getItem(lostPicturesKey);
  const result: ImagePickerResult = kept ? JSON.parse(kept) : await getPendingResultAsync();
  if (!result || !('assets' in result)) return [];
  await keyValueStore.removeItem(captureOwnerKey);
  await keyValueStore.removeItem(lostPicturesKey);
  return toPictures(result, options);
}
