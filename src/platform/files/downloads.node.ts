/*
 * Keeps downloads as ordinary files under Node. The content is first gathered in memory, so a
 * refused or broken download rejects before the disk is touched.
 */
import { access, mkdir, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { DownloadProgress } from './downloads';
import { fetchDownload } from './fetchDownload';
import { documentsFolder } from './files.node';

export type { DownloadProgress };

export const downloadFolder = join(documentsFolder, 'Corvanta');

export const downloadPath = (name: string): string => join(downloadFolder, name);

export const isDownloaded = (path: string): Promise<boolean> =>
  access(path).then(
    () => true,
    () => false,
  );

export async function downloadFile(
  address: string,
  path: string,
  onProgress?: DownloadProgress,
): Promise<void> {
  const content = await fetchDownload(address, onProgress);
  await mkdir(downloadFolder, { recursive: true });
  // A write that fails halfway spoils only the .part file; the rename then replaces an earlier
  // file in one step.
  await writeFile(`${path}.part`, content);
  await rename(`${path}.part`, path);
}

export async function deleteDownloadFolder(): Promise<boolean> {
  // Asked before the removal, because rm with force also succeeds when there is no folder.
  const isThere = await isDownloaded(downloadFolder);
  await rm(downloadFolder, { recursive: true, force: true });
  return isThere;
}
