/*
 * Keeps downloads in the browser's own file store, where a folder is nothing but the beginning of
 * its files' paths.
 */
import type { DownloadProgress } from './downloads';
import { fetchDownload } from './fetchDownload';
import { deleteFile, fileSize, listFiles, writeBytes } from './files.web';

export type { DownloadProgress };

export const downloadFolder = 'documents/Corvanta';

export const downloadPath = (name: string): string => `${downloadFolder}/${name}`;

/**
 * fileSize rejects for a path without a file, so an empty file still counts as downloaded.
 */
export const isDownloaded = (path: string): Promise<boolean> =>
  fileSize(path).then(
    () => true,
    () => false,
  );

export async function downloadFile(
  address: string,
  path: string,
  onProgress?: DownloadProgress,
): Promise<void> {
  // Written in one step, so an interrupted download leaves no file.
  await writeBytes(path, await fetchDownload(address, onProgress));
}

export async function deleteDownloadFolder(): Promise<boolean> {
  // The folder has no entry of its own, so it existed only if files are found under it.
  const files = await listFiles(downloadFolder);
  for (const { path } of files) await deleteFile(path);
  return files.length > 0;
}
