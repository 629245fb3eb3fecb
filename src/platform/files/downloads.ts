import { Directory, File } from 'expo-file-system';
import { documentsFolder } from './files';
import { pathIn } from './storedFiles';

/** `total` is -1 when the server has not sent it. */
export type DownloadProgress = (received: number, total: number) => void;

/** Inside the app's documents, because Android lets no app create files elsewhere by their path. */
export const downloadFolder = `${documentsFolder}/Corvanta`;

/** The path of a downloaded file, whether it exists or not. The name must not contain a slash. */
export const downloadPath = (name: string): string => pathIn(downloadFolder, name);

export const isDownloaded = async (path: string): Promise<boolean> => new File(path).exists;

/**
 * Downloads the address and saves its content under the path, in place of an existing file. Rejects without changing
 * anything unless a complete answer with a status from 200 to 299 has arrived.
 */
export async function downloadFile(
  address: string,
  path: string,
  onProgress?: DownloadProgress,
): Promise<void> {
  new Directory(downloadFolder).create({ intermediates: true, idempotent: true });
  const passing = new File(`${path}.part`);
  try {
    await File.downloadFileAsync(plainAddress(address), passing, {
      idempotent: true,
      headers: { 'Cache-Control': 'no-store' },
      onProgress: ({ bytesWritten, totalBytes }) => onProgress?.(bytesWritten, totalBytes),
    });
    await passing.move(new File(path), { overwrite: true });
  } catch (error) {
    const rest = new File(`${path}.part`);
    if (rest.exists) rest.delete();
    throw error;
  }
}

/** Android cannot download from an address with a space or a bracket in it, which browsers accept. */
const plainAddress = (address: string) => new URL(address).href.replace(/[\\^`{|}[\]]/g, encodeURIComponent);

/** Deletes the folder with its content. Returns whether it existed. */
export async function deleteDownloadFolder(): Promise<boolean> {
  const folder = new Directory(downloadFolder);
  if (!folder.exists) return false;
  folder.delete();
  return true;
}
