import { type DownloadProgress, downloadFile, downloadPath, isDownloaded } from '@/platform/files/downloads';
import { keyValueStore } from '@/platform/storage/keyValueStore';

const mimeTypes: Readonly<Record<string, string>> = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  png: 'image/png',
  jpg: 'image/jpg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  mp4: 'video/mp4',
  mp3: 'audio/mpeg',
};

/** The MIME type with which a document is given to its viewer. */
export const getFileExtensionType = (extension = ''): string =>
  (Object.hasOwn(mimeTypes, extension) && mimeTypes[extension]) || 'text/html';

/** The file name of a stored document. Both parts come from the office, and must not lead to another folder. */
export function getDocumentName(label: string, extension: string): string {
  const name = `${label}${extension && `.${extension}`}`.replace(/[/\\]/g, '_');
  return /^\.*$/.test(name) ? `document${name}` : name;
}

/** The address is stored for each document, since two stops can have a document of the same name. */
const addressKey = (name: string) => `documentAddress.${name}`;

export async function isDocumentStored(name: string, address: string): Promise<boolean> {
  const storedAddress = (await keyValueStore.getItem(addressKey(name))) ?? address;
  return storedAddress === address && isDownloaded(downloadPath(name));
}

/**
 * Fetches a document and stores it. Rejects unless it has arrived as a whole; an earlier document of this name then
 * stays.
 */
export async function storeDocument(
  name: string,
  address: string,
  onProgress: (percentage: number) => void,
): Promise<void> {
  const tell: DownloadProgress = (received, total) => onProgress(total > 0 ? (100 * received) / total : 100);
  await downloadFile(address, downloadPath(name), tell);
  await keyValueStore.setItem(addressKey(name), address);
}
