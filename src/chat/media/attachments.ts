/** Takes pictures and documents from the camera or the chooser, ready for a message. */
import { appConstants } from '@/core/constants/appConstants';
import { checkForPermissions } from '@/core/permissions/checkForPermissions';
import { store } from '@/core/store/store';
import { alertNotLoaded } from '@/core/utils/alerts';
import { failureText } from '@/core/utils/failures';
import { chooseDocuments } from '@/platform/capture/documentPicker';
import { jpegName } from '@/platform/capture/jpegName';
import { captureFor, takeLostPictures } from '@/platform/capture/lostPictures';
import { choosePictures, compressPicture, type Picture, takePhoto } from '@/platform/capture/media';
import { requestMultiple } from '@/platform/device/permissions';
import { apiLevel, platformKind } from '@/platform/device/platformKind';
import { readBase64 } from '@/platform/files/files';
import { pathOf, sizeOf } from '@/platform/files/storedFiles';
import { showDialog } from '@/platform/screen/dialogs';
import { chatLog } from '../chatLog';
import { getConversationId } from '../formats/conversationItems';
import { fileStyle, Media, mimeType } from '../state/chatCodes';
import type { Attachment, PickedDocument, PickedPicture, PictureRecord } from '../state/chatTypes';
import { chatState, getLoginId } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';

export const PdfFileTypes = { encryptedFileMarker: '/Encrypt' } as const;

/** In bytes. */
const largestPicture = 2_000_000;
const largestBatch = 25_000_000;

interface Capture {
  images: readonly (Attachment | PictureRecord)[];
  type?: Media;
}

/**
 * Files of a conversation that the driver has left: a slow phone had them ready only then, or he had not sent them yet.
 * They wait here until he is back.
 */
const leftCaptures = new Map<string, Capture>();

/** The driver and the open conversation. */
export const captureOwner = () => `${getLoginId()} ${openConversation()}`;

/** Does nothing while the conversation is open, or when the driver has signed out. */
export function keepCapture(owner: string, capture: Capture): void {
  if (capture.images.length > 0 && owner !== captureOwner() && getLoginId()) leftCaptures.set(owner, capture);
}

export const dropCapture = (owner: string): boolean => leftCaptures.delete(owner);

/**
 * Gives an empty list when the driver cancels, a permission is missing, the device fails, or the conversation is no
 * longer open: the files must not go to the next one.
 */
export async function handleCapture(type?: Media): Promise<Attachment[]> {
  const owner = captureOwner();
  const images = await capture(type);
  if (owner === captureOwner()) return images;
  keepCapture(owner, { images, type });
  return [];
}

async function capture(kind?: Media): Promise<Attachment[]> {
  if (kind === Media.CAMERA || kind === Media.PICTURE) return MediaCapture(kind);
  return kind === Media.PDF ? formatPdfFiles((await pickDocuments([mimeType.pdf], false)) ?? []) : [];
}

export function MediaCapture(kind: typeof Media.CAMERA | typeof Media.PICTURE): Promise<PickedPicture[]> {
  return orNone('MediaCapture', async () => {
    // On an iPhone the driver can choose a picture without a permission for all of them.
    const needsPermission = kind === Media.CAMERA || platformKind() === 'android';
    if (needsPermission && (await checkForPermissions(kind))) return [];
    return captureFor(openConversation(), kind === Media.CAMERA ? openCameraPicker : openGalleryPicker);
  });
}

/**
 * Files for the open conversation that it was left with, or that were taken when the system ended the app behind its
 * camera.
 */
export async function findLostCapture(): Promise<Capture> {
  const left = leftCaptures.get(captureOwner());
  dropCapture(captureOwner());
  if (left) return left;
  const images = formatSelectedImages(await withSizes(await takeLostPictures(openConversation())));
  return { images, type: Media.CAMERA };
}

/** By the conversation whose name stands in the header: its messages may still be being read. */
const openConversation = () => `chat ${getConversationId(chatState().conversation)}`;

export const openCameraPicker = (): Promise<PickedPicture[]> =>
  orNone('openCameraPicker', async () => formatSelectedImages(await withSizes(await takePhoto())));

export const openGalleryPicker = (): Promise<PickedPicture[]> =>
  orNone('openGalleryPicker', async () => formatSelectedImages(await withSizes(await choosePictures())));

/** A device that fails, for example for lack of room, must not leave the driver waiting. */
async function orNone<Item>(name: string, pick: () => Promise<Item[]>): Promise<Item[]> {
  try {
    return await pick();
  } catch (error) {
    chatLog.error(` | ${name} | `, failureText(error));
    alertNotLoaded();
    return [];
  }
}

/** The limits are in bytes, and not every device gives the size. */
const withSizes = (pictures: Picture[]) =>
  Promise.all(
    pictures.map(async (picture) => ({ ...picture, size: picture.size ?? (await sizeOf(picture.uri)) })),
  );

export function formatSelectedImages(pictures: readonly Picture[]): PickedPicture[] {
  return pictures.map(({ uri, base64 = '', mime, width, height, size = 0, name }) => ({
    url: uri,
    downloaded: 1,
    thumb: base64,
    mime,
    width,
    height,
    size,
    name: name || (uri.split('/').pop() ?? ''),
  }));
}

/** Resolves with nothing when the driver refuses the permission that an old Android asks for. */
export async function pickDocuments(
  types: readonly string[],
  multiple = true,
): Promise<PickedDocument[] | undefined> {
  if (platformKind() === 'android' && apiLevel() < appConstants.platformVersion.android) {
    const { WRITE_EXTERNAL_STORAGE } = await requestMultiple(['WRITE_EXTERNAL_STORAGE']);
    if (WRITE_EXTERNAL_STORAGE !== 'granted') {
      showDialog('Permission required for storage', '', [{ text: 'OK' }]);
      return undefined;
    }
  }
  const chosen = await orNone('pickDocuments', () => chooseDocuments(types, multiple));
  return chosen.map((document) => ({ ...document, path: document.uri, mime: document.type }));
}

/** A message carries one document. */
export async function formatPdfFiles([document]: readonly PickedDocument[]): Promise<PickedDocument[]> {
  if (!document) return [];
  const { mime, name, size, uri } = document;
  const isProtected = await isPDFPasswordProtected(uri);
  return [{ ...document, ...fileStyle, type: mime, fileName: name, fileSize: size, isProtected }];
}

export async function isPDFPasswordProtected(path: string): Promise<boolean> {
  try {
    return atob(await readBase64(pathOf(path))).includes(PdfFileTypes.encryptedFileMarker);
  } catch (error) {
    chatLog.error('isPDFPasswordProtected | Error while checking encryption ', error);
    return false;
  }
}

export const formatImages = (pictures: readonly PickedPicture[]): Promise<PickedPicture[]> =>
  Promise.all(pictures.map(shrinkImage));

export async function shrinkImage(picture: PickedPicture): Promise<PickedPicture> {
  if (picture.size <= largestPicture) return picture;
  const url = await compressImage(picture, picture.url);
  if (url === picture.url) return picture;
  return { ...picture, url, size: await sizeOf(url), name: jpegName(picture.name), mime: 'image/jpeg' };
}

/**
 * Compresses until the picture is within the limit or gets no smaller. Gives the smallest file, even if it is still too
 * large.
 */
export async function compressImage(picture: Pick<PickedPicture, 'size'>, path: string): Promise<string> {
  try {
    const compressed = await compressPicture(path);
    const size = await sizeOf(compressed);
    if (size >= picture.size) return path;
    return size > largestPicture ? compressImage({ size }, compressed) : compressed;
  } catch (error) {
    chatLog.error(' | compressImage | ', failureText(error));
    return path;
  }
}

export function isImageLimitExceed(pictures: readonly { size?: number }[]): boolean {
  return pictures.reduce((sum, { size = 0 }) => sum + size, 0) > largestBatch;
}

export function handleChatLoader(show: boolean): void {
  store.dispatch(messagingV2Actions.showLoader(show));
}
