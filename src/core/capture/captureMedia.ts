import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { checkForPermissions } from '@/core/permissions/checkForPermissions';
import type { ImageSource } from '@/core/permissions/permissionLists';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { scanDocument } from '@/platform/capture/documentScanner';
import { takeLostPictures } from '@/platform/capture/lostPictures';
import { choosePictures, type Picture, type PictureOptions, takePhoto } from '@/platform/capture/media';
import { PictureDimensionNormalQuality_70, pictureSizes } from './pictureSizes';

/** A picture as questions, profiles and messages take it. */
export interface CapturedFile extends Picture {
  path: string;
  url: string;
  downloaded: 1;
}

/** Milliseconds that a phone needs to come back from the question for permissions. */
const cameraDelay = 200;
/** In pixels, for pictures that are not made smaller. */
const widestPhoto = 1000;

/**
 * Takes a photo, lets the driver choose pictures or scans pages, of which it gives the paths. Nothing when a permission
 * is missing; an empty list when the driver goes back.
 */
export function captureMedia(
  source: 'camera' | 'gallery',
  resize?: boolean,
  selectionLimit?: number,
  scannerOptions?: string,
  includeBase64?: boolean,
): Promise<CapturedFile[] | undefined>;
export function captureMedia(
  source: 'scanner',
  resize?: boolean,
  selectionLimit?: number,
  scannerOptions?: string,
): Promise<string[] | undefined>;
export async function captureMedia(
  source: ImageSource,
  resize = true,
  selectionLimit = 0,
  scannerOptions = '',
  includeBase64 = true,
): Promise<CapturedFile[] | string[] | undefined> {
  if (await checkForPermissions(source)) return undefined;
  if (source === 'scanner') return scanDocument(scannerOptions);

  const size = resize ? sizeForOffice() : undefined;
  let pictures: Picture[];
  if (source === 'camera') {
    await new Promise((resolve) => setTimeout(resolve, cameraDelay));
    pictures = await takePhoto({ maxWidth: widestPhoto, base64: includeBase64, ...size });
  } else {
    pictures = await choosePictures({ selectionLimit, ...size });
  }
  return pictures.map(toCapturedFile);
}

/**
 * The pictures that were taken for this owner while the system had ended the app behind the camera. Gives them only
 * once.
 */
export async function findLostMedia(owner: string, resize = true): Promise<CapturedFile[]> {
  const size = resize ? sizeForOffice() : undefined;
  try {
    return (await takeLostPictures(owner, { maxWidth: widestPhoto, ...size })).map(toCapturedFile);
  } catch (error) {
    logger.error(LogFeatures.GENERAL, 'captureMedia | lost pictures | exception', failureText(error));
    return [];
  }
}

function sizeForOffice(): PictureOptions {
  const wanted = store.getState().config.planning.pictureDimensionsAndQuality.separate;
  const { Width, Height, Quality } = (wanted && pictureSizes[wanted]) || PictureDimensionNormalQuality_70;
  return { maxWidth: Width, maxHeight: Height, quality: Quality };
}

const toCapturedFile = (picture: Picture): CapturedFile => ({
  ...picture,
  path: picture.uri,
  url: picture.uri,
  downloaded: 1,
});
