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

/** The type under which a document is handed to its viewer. */
export const getFileExtensionType = (extension = ''): string =>
  (Object.hasOwn(mimeTypes, extension) && mimeTypes[extension]) || 'text/html';

/** The name under which a document is kept. Both parts come from the back office: neither may lead to another folder. */
export function getDocumentName(label: string, extension: string): string {
  const name = `${label}${extension && `.${extension}`}`.replace(/[/\\]/g, '_');
  return /^\.*$/.test(name) ? `document${name}` : name;
}

/** Two stops can have a document of the same name, so each stored one remembers where it came from. */
const addressKey = (name: string) => `documentAddress.${name}`;

export async function isDocumentStored(name: string, address: string): Promise<boolean> {
  const storedAddress = (await keyValueStore.getItem(addressKey(name))) ?? address;
  return storedAddress === address && isDownloaded(downloadPath(name));
}

/** Rejects, and leaves what was stored under that name, unless the whole document has arrived. */
export async function storeDocument(
  name: string,
  address: string,
  onProgress: (percentage: number) => void,
): Promise<void> {
  const tell: DownloadProgress = (received, total) => onProgress(total > 0 ? (100 * received) / total : 100);
  await downloadFile(address, downloadPath(name), tell);
  await keyValueStore.setItem(addressKey(name), address);
}
