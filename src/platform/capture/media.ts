import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  UIImagePickerPreferredAssetRepresentationMode as RepresentationMode,
} from 'expo-image-picker';
import { Platform } from 'react-native';
import { deleteTemporaryImage } from '../files/temporaryImages';
import { jpegName } from './jpegName';

export interface Picture {
  uri: string;
  name: string;
  mime: string;
  /** Bytes, if the device reports them. */
  size?: number;
  width: number;
  height: number;
  /** The content as base64 text, if it was asked for. */
  base64?: string;
}

export interface PictureOptions {
  /** Pixels. A larger picture is scaled down. */
  maxWidth?: number;
  maxHeight?: number;
  /** Between 0 and 1. Without it the picture is kept as the device returns it, unless it is too large. */
  quality?: number;
  base64?: boolean;
}

/** Takes one photo with the camera. Empty when the driver closes it. */
export async function takePhoto(options: PictureOptions = {}): Promise<Picture[]> {
  return toPictures(await launchCameraAsync({ mediaTypes: ['images'], base64: options.base64 }), options);
}

/** Pictures from the device's gallery, in the order in which they were chosen. A limit of 0 means none. */
export async function choosePictures(
  options: PictureOptions & { selectionLimit?: number } = {},
): Promise<Picture[]> {
  const { selectionLimit = 0, base64 } = options;
  const chosen = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: selectionLimit !== 1,
    selectionLimit,
    orderedSelection: true,
    base64,
    // The format in which an iPhone keeps its photos can be read by few other programs.
    preferredAssetRepresentationMode: RepresentationMode.Compatible,
  });
  return toPictures(chosen, options);
}

/** Saves the turned picture as a new file and returns its path. A negative angle turns counter-clockwise. */
export async function rotateImage(
  path: string,
  angle: number,
  onDone: (newPath: string) => void,
  onError: (error: unknown) => void,
): Promise<void> {
  try {
    const turned = await ImageManipulator.manipulate(path).rotate(angle).renderAsync();
    onDone(await save(turned, {}));
  } catch (error) {
    onError(error);
  }
}

/** Pixels of the picture. */
export interface PictureArea {
  originX: number;
  originY: number;
  width: number;
  height: number;
}

/** Saves this part of the picture as a new file. */
export async function cropPicture(uri: string, area: PictureArea): Promise<string> {
  return save(await ImageManipulator.manipulate(uri).crop(area).renderAsync(), { quality: 0.9 });
}

/** Saves a smaller picture as a new file. Can be repeated: each time the sides lose at least a quarter. */
export async function compressPicture(uri: string): Promise<string> {
  return save(await scaled(uri, (side) => Math.min(2560, side * 0.75)), { quality: 0.8 });
}

/** A picture of a few hundred bytes as base64 text, shown until the real one is loaded. */
export async function makeThumbnail(uri: string): Promise<string> {
  const small = await scaled(uri, (side) => Math.min(48, side));
  return (await saveWithContent(small, { quality: 0.5, base64: true })).base64 ?? '';
}

async function scaled(uri: string, longSide: (side: number) => number): Promise<RenderedPicture> {
  const { width, height } = await ImageManipulator.manipulate(uri).renderAsync();
  const side = Math.max(width, height);
  const newWidth = Math.max(1, Math.round((width * longSide(side)) / side));
  return ImageManipulator.manipulate(uri).resize({ width: newWidth }).renderAsync();
}

export async function toPictures(result: ImagePickerResult, options: PictureOptions): Promise<Picture[]> {
  const pictures: Picture[] = [];
  for (const { uri, fileName, mimeType, fileSize, width, height, base64 } of result.assets ?? []) {
    const picture: Picture = {
      uri,
      name: fileName ?? uri.split('/').pop() ?? '',
      mime: mimeType ?? 'image/jpeg',
      size: fileSize,
      width,
      height,
      base64: base64 ?? undefined,
    };
    pictures.push(await shrink(picture, options));
  }
  return pictures;
}

/** The formats that every office can open. */
const commonForms = ['image/jpeg', 'image/png', 'image/gif', 'image/webp'];

async function shrink(picture: Picture, options: PictureOptions): Promise<Picture> {
  const { maxWidth = picture.width, maxHeight = picture.height, quality } = options;
  const scale = Math.min(1, maxWidth / picture.width, maxHeight / picture.height);
  const isOfBrowser = Platform.OS === 'web';
  const isFine = !(scale < 1) && quality === undefined && commonForms.includes(picture.mime);
  if (isFine && !isOfBrowser) return picture;

  const drawing = ImageManipulator.manipulate(picture.uri);
  if (scale < 1) drawing.resize({ width: Math.round(picture.width * scale) });
  const { width, height, ...saved } = await saveWithContent(await drawing.renderAsync(), options);
  // The camera and the chooser return a copy, which is no longer needed. If it cannot be deleted, it only takes space.
  await deleteTemporaryImage(picture.uri).catch(() => undefined);
  return { ...saved, name: jpegName(picture.name), mime: 'image/jpeg', width, height };
}

type RenderedPicture = Awaited<ReturnType<ReturnType<typeof ImageManipulator.manipulate>['renderAsync']>>;

async function save(picture: RenderedPicture, options: PictureOptions): Promise<string> {
  return (await saveWithContent(picture, options)).uri;
}

async function saveWithContent(picture: RenderedPicture, { quality, base64 = false }: PictureOptions) {
  const isOfBrowser = Platform.OS === 'web';
  const saved = await picture.saveAsync({
    compress: quality ?? 1,
    format: SaveFormat.JPEG,
    base64: base64 || isOfBrowser,
  });
  // In a browser, the address of a file in memory is lost at a reload. A data address contains the picture itself.
  const uri = isOfBrowser ? `data:image/jpeg;base64,${saved.base64}` : saved.uri;
  return { uri, base64: base64 ? saved.base64 : undefined, width: saved.width, height: saved.height };
}
