import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { isFileGone, isTokenRefused } from '@/platform/files/downloadFailures';
import { downloadFile } from '@/platform/files/downloads';
import { makeDir } from '@/platform/files/files';
import { openFile } from '@/platform/files/fileViewer';
import { deleteTree, fileExists, pathIn, pathOf, sizeOf } from '@/platform/files/storedFiles';
import { updateDownloadDBStatus } from '../cache/storeMessages';
import { chatLog } from '../chatLog';
import { withUserToken } from '../formats/chatAddresses';
import { renewChatToken } from '../service/chatToken';
import { mimeType, snackBarTypes } from '../state/chatCodes';
import { watchChatUser } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';
import { getDirectoryPath, nameForMessage, pathInside, toFileAddress } from './chatFolders';

interface WantedMedia {
  fileName?: string | null;
  msg_id?: string;
  conversation_id?: string;
}

/** Tells the driver why a file could not be loaded. */
export function sayNotLoaded(error?: unknown): void {
  const { offline, fileGone, notLoaded } = snackBarTypes;
  const whenOnline = isFileGone(error) ? fileGone : notLoaded;
  const reason = store.getState().device.isConnected ? whenOnline : offline;
  store.dispatch(messagingV2Actions.setChatBlockSnackbarState(reason, true));
}

/**
 * Fetches an attachment into the media directory, and stores its address with the message. Never rejects: resolves with
 * the file's address, or with nothing when it has failed. `isInPreview`: the preview shows the picture, too.
 */
export async function downloadMedia(
  media: WantedMedia,
  address: string,
  setProgress: (percent: number) => void,
  setLoading: (isLoading: boolean) => void,
  isInPreview = false,
): Promise<string | undefined> {
  const { fileName, msg_id = '', conversation_id = '' } = media;
  const isSameUser = watchChatUser();
  try {
    const folder = getDirectoryPath();
    const named = pathInside(folder, fileName);
    // The name comes from the sender, and may be that of another message's file.
    const path = (await fileExists(named)) ? pathIn(folder, nameForMessage(msg_id, fileName)) : named;
    await fetchFile(address, path, (received, total) => {
      if (total > 0) setProgress(Math.round((received / total) * 100));
      setLoading(true);
    });
    setProgress(100);
    const local_path = toFileAddress(path);
    if (isSameUser())
      await updateDownloadDBStatus({ conversation_id, msg_id, local_path, is_downloaded: 1 }, isInPreview);
    return local_path;
  } catch (error) {
    chatLog.error('downloadMedia | exception | ', failureText(error));
    if (isSameUser()) sayNotLoaded(error);
    return undefined;
  } finally {
    setLoading(false);
  }
}

/** Fetches a document and shows it. Rejects when either fails. */
export async function viewPdfFile(
  request: { fromUrl: string; toFile: string },
  path: string,
  setLoading: (isLoading: boolean) => void,
): Promise<void> {
  try {
    await fetchFile(request.fromUrl, request.toFile);
    await openPdfFile(path);
  } finally {
    setLoading(false);
  }
}

/** MIME types of the other documents that people send, by the ending of the file name. */
const otherKinds: Readonly<Record<string, string>> = {
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  mp3: 'audio/mpeg',
  m4a: 'audio/mp4',
  aac: 'audio/aac',
};

/** Shows a document that is on the device, in the app that the driver chooses. */
export function openPdfFile(address: string): Promise<void> {
  // The service may have added its own name for the file behind the ending.
  const endings = (address.split('/').pop() ?? '').toLowerCase().split('.').slice(1);
  const ending = endings.find((part) => Object.hasOwn(otherKinds, part)) ?? 'pdf';
  return openFile(pathOf(address), otherKinds[ending] ?? mimeType.pdf, ending);
}

async function fetchFile(...[address, path, onProgress]: Parameters<typeof downloadFile>): Promise<void> {
  await makeDir(path.slice(0, path.lastIndexOf('/')));
  await downloadFile(address, path, onProgress).catch(async (error: unknown) => {
    const token = isTokenRefused(error) && (await renewChatToken());
    if (!token) throw error;
    await downloadFile(withUserToken(address, token), path, onProgress);
  });
  if ((await sizeOf(path)) > 0) return;
  await deleteTree(path);
  throw new Error('The answer held no file');
}
