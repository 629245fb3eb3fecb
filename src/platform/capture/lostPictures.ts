import { getPendingResultAsync, type ImagePickerResult } from 'expo-image-picker';
import { Platform } from 'react-native';
import { keyValueStore } from '../storage/keyValueStore';
import { type Picture, type PictureOptions, toPictures } from './media';

/** Under these keys the device keeps for whom a camera or chooser is open, and what it has brought. */
const captureOwnerKey = 'captureOwner';
const lostPicturesKey = 'lostPictures';

/**
 * Opens a camera or chooser for `owner`. Android often ends the app behind its camera, and then keeps the picture. So
 * the device remembers the owner until the capture is over.
 */
export async function captureFor<Result>(owner: string, capture: () => Promise<Result>): Promise<Result> {
  if (Platform.OS !== 'android') return capture();
  await dropLostPictures();
  await keyValueStore.setItem(captureOwnerKey, owner);
  try {
    return await capture();
  } finally {
    await keyValueStore.removeItem(captureOwnerKey);
  }
}

/**
 * Drops the pictures that nobody has taken. A driver who leaves takes them with him: the next one may write a text
 * message too, and that is the same owner.
 */
export async function dropLostPictures(): Promise<void> {
  if (Platform.OS !== 'android') return;
  await keyValueStore.removeItem(captureOwnerKey);
  await keyValueStore.removeItem(lostPicturesKey);
  await getPendingResultAsync().catch(() => undefined);
}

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
