import { readFile, writeFile } from 'node:fs/promises';
import type { Picture, PictureArea, PictureOptions } from './media';

export type { Picture, PictureArea, PictureOptions };

interface MediaCall {
  source: 'camera' | 'gallery';
  options: PictureOptions & { selectionLimit?: number };
}

/** For tests: the pictures of camera and gallery, the calls to them, turned pictures, and an error of the device. */
export const media: {
  pictures: Picture[];
  calls: MediaCall[];
  rotated: { uri: string; degrees: number }[];
  error?: Error;
} = { pictures: [], calls: [], rotated: [] };

async function give(source: MediaCall['source'], options: MediaCall['options']): Promise<Picture[]> {
  media.calls.push({ source, options });
  if (media.error) throw media.error;
  return media.pictures;
}

export const takePhoto = (options: PictureOptions = {}) => give('camera', options);
export const choosePictures = (options: MediaCall['options'] = {}) => give('gallery', options);

export async function rotateImage(
  path: string,
  angle: number,
  onDone: (newPath: string) => void,
  onError: (error: unknown) => void,
): Promise<void> {
  try {
    if (media.error) throw media.error;
    media.rotated.push({ uri: path, degrees: angle });
    onDone(`${path}#${media.rotated.length}`);
  } catch (error) {
    onError(error);
  }
}

export async function cropPicture(uri: string, area: PictureArea): Promise<string> {
  if (media.error) throw media.error;
  const [path] = uri.split('#');
  await writeFile(`${path}.cropped`, JSON.stringify({ uri, ...area }));
  return `${path}.cropped`;
}

/** For tests: the share of its bytes that a file keeps each time it is compressed. */
export const compressor = { keeps: 0.5 };

export async function compressPicture(uri: string): Promise<string> {
  const bytes = await readFile(uri);
  await writeFile(`${uri}.jpg`, bytes.subarray(0, Math.ceil(bytes.length * compressor.keeps)));
  return `${uri}.jpg`;
}

export const makeThumbnail = async (_uri: string): Promise<string> => btoa('thumbnail');
