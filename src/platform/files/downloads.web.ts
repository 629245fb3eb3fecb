import type { DownloadProgress } from './downloads';
import { deleteFile, fileSize, listFiles, writeBytes } from './files.web';

export type { DownloadProgress };

export const downloadFolder = 'documents/Corvanta';

export const downloadPath = (name: string): string => `${downloadFolder}/${name}`;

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
  const response = await fetch(address, { cache: 'no-store' });
  if (!response.ok) throw new Error(`${address} answered ${response.status}`);
  const total = Number(response.headers.get('Content-Length') ?? -1);
  const chunks: Uint8Array[] = [];
  let received = 0;
  const reader = response.body?.getReader();
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
    chunks.push(part.value);
    received += part.value.length;
    onProgress?.(received, total);
  }
  // All at once: a download that breaks off leaves nothing.
  await writeBytes(path, chunks);
}

export async function deleteDownloadFolder(): Promise<boolean> {
  const files = await listFiles(downloadFolder);
  for (const { path } of files) await deleteFile(path);
  return files.length > 0;
}
