import { Directory, File } from 'expo-file-system';
import { documentsFolder } from './files';
import { pathIn } from './storedFiles';

/** The total is -1 when the server did not say it. */
export type DownloadProgress = (received: number, total: number) => void;

/** In the app's own documents: Android lets no app create files elsewhere by their path. */
export const downloadFolder = `${documentsFolder}/Corvanta`;

/** The path of a downloaded file, which need not be there. The name must not hold a slash. */
export const downloadPath = (name: string): string => pathIn(downloadFolder, name);

export const isDownloaded = async (path: string): Promise<boolean> => new File(path).exists;

/**
 * Fetches the address anew and keeps its content under the path, in place of what lies there. Rejects, and changes
 * nothing there, unless a whole answer with a status from 200 to 299 has arrived.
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

/** Browsers take an address with a space or a bracket in it. Android fetches nothing from there. */
const plainAddress = (address: string) => new URL(address).href.replace(/[\\^`{|}[\]]/g, encodeURIComponent);

/** Deletes the folder with all that it holds. Tells whether it was there. */
export async function deleteDownloadFolder(): Promise<boolean> {
  const folder = new Directory(downloadFolder);
  if (!folder.exists) return false;
  folder.delete();
  return true;
}
