/**
 * The two folders that the chat has for each driver. The media directory keeps the attachments. The download folder
 * keeps the copies that were handed to other apps, in one folder for each day.
 */
import { store } from '@/core/store/store';
import { downloadFolder } from '@/platform/files/downloads';
import { documentsFolder, makeDir } from '@/platform/files/files';
import { deleteTree, folderExists, listNames, pathIn } from '@/platform/files/storedFiles';
import { chatLog } from '../chatLog';
import { getLoginId } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';

/** Seconds after which a day's folder is deleted. */
export const CLEAN_UP_THRESHOLD = 2_592_000;

/**
 * The last part of the name: a name that comes with a message must not choose the folder of its file. Nothing when no
 * name is left.
 */
export function plainFileName(name: unknown): string | undefined {
  const last = typeof name === 'string' ? name.split(/[/\\]|%2f|%5c/i).pop() : undefined;
  return last && !/^(\.|%2e){1,2}$/i.test(last) ? last : undefined;
}

export function pathInside(folder: string, name: unknown): string {
  const plain = plainFileName(name);
  if (!plain) throw new Error(`"${name}" is no name for a file`);
  return pathIn(folder, plain);
}

export const toFileAddress = (path: string): string => (path.startsWith('file://') ? path : `file://${path}`);

export async function createDownloadFolder(userId: string): Promise<void> {
  try {
    const path = pathInside(downloadFolder, userId);
    await makeDir(path);
    store.dispatch(messagingV2Actions.setMediaFolder(path));
  } catch (error) {
    chatLog.debug('createDownloadFolder ', 'Failed ', error);
    store.dispatch(messagingV2Actions.setMediaFolder(''));
  }
}

export async function clearUserData(userId: string): Promise<void> {
  try {
    await deleteTree(pathInside(downloadFolder, userId));
  } catch (error) {
    chatLog.debug('Clear User Data ', 'Failed ', error);
  }
}

const orSpare = (folder: string) => folder || pathIn(downloadFolder, 'testing');

/** A day's folder is named by its local midnight, in seconds. */
export function getMediaFolder(folder: string, fileName: string): string {
  const midnight = new Date().setHours(0, 0, 0, 0) / 1000;
  return pathInside(pathIn(orSpare(folder), String(midnight)), fileName);
}

export async function clearMedia(folder: string): Promise<void> {
  const oldest = Math.round(Date.now() / 1000) - CLEAN_UP_THRESHOLD;
  try {
    const names = await listNames(orSpare(folder));
    const old = names.filter((name) => /^\d/.test(name) && Number.parseInt(name, 10) < oldest);
    await Promise.all(old.map((name) => deleteTree(pathIn(orSpare(folder), name))));
  } catch (error) {
    chatLog.debug('clearMedia ', 'Failed ', error);
  }
}

export const getDirectoryPath = (): string => pathIn(documentsFolder, getLoginId());

export const isDirectoryPresent = (): Promise<boolean> => folderExists(getDirectoryPath());

export async function createMediaDirectory(): Promise<void> {
  const path = getDirectoryPath();
  try {
    const isThere = await isDirectoryPresent();
    chatLog.debug(`directoryPath | ${path}, isCreated - ${isThere}`);
    if (isThere) return;
    chatLog.debug('directoryPath not found | creating new dirs');
    await makeDir(path);
  } catch (error) {
    chatLog.debug('createMediaDirectory ', 'Failed ', error);
  }
}

export async function directoryLists(): Promise<string[]> {
  const names = await listNames(getDirectoryPath());
  chatLog.debug('directory files | ', names.length);
  return names;
}

/** A name for a file whose own name will change, or is already taken. */
export const nameForMessage = (msgId: string, fileName: unknown): string =>
  `${prefixOf(msgId)}${plainFileName(fileName) ?? 'file'}`;

const prefixOf = (msgId: string) => `${msgId.replace(/[^\w-]/g, '_')}~`;

/** The address of a message's file, if `names` (of the media directory) has it. */
export function findStoredFile(
  names: readonly string[],
  msgId: string,
  fileName: unknown,
): string | undefined {
  const prefix = prefixOf(msgId);
  const plain = plainFileName(fileName);
  const name =
    names.find((other) => other.startsWith(prefix) && !other.endsWith('.part')) ??
    names.find((other) => other === plain);
  return name && toFileAddress(pathIn(getDirectoryPath(), name));
}
