import { deleteFile, fileSize, listFiles, readBytes, writeBytes } from './files.web';

const scheme = 'file://';
const isOfBrowser = (address: string) => /^(blob|data):/.test(address);

/** A browser cannot show a stored file by its path. The last pictures stay in memory, each with an address. */
const shown = new Map<string, string>();
/**
 * Each object address keeps its picture in memory until it is revoked, so their number is limited.
 */
const mostShown = 100;

export const pathIn = (folder: string, name: string): string => `${folder}/${name}`;

export const pathOf = (address: string): string =>
  address.startsWith(scheme) ? address.slice(scheme.length) : address;

export const fileExists = (path: string): Promise<boolean> =>
  fileSize(pathOf(path)).then(
    () => true,
    () => false,
  );

export const folderExists = async (path: string): Promise<boolean> => (await listNames(path)).length > 0;

export async function listNames(folder: string): Promise<string[]> {
  const files = await listFiles(pathOf(folder));
  // Files in deeper folders share a first segment: "a/1", "a/2" and "b" give "a" and "b".
  return [...new Set(files.map(({ name }) => name.split('/')[0] ?? name))];
}

export async function deleteTree(address: string): Promise<void> {
  const path = pathOf(address);
  for (const file of await listFiles(path)) await deleteFile(file.path);
  // The path may itself be a file; deleting a key that is absent succeeds in IndexedDB.
  await deleteFile(path);
}

export async function copyFile(from: string, to: string): Promise<void> {
  await writeBytes(pathOf(to), [await readBytes(pathOf(from))]);
}

export async function sizeOf(path: string): Promise<number> {
  return isOfBrowser(path) ? (await (await fetch(path)).blob()).size : fileSize(pathOf(path));
}

export const readyDisplayAddress = (address: string): string | undefined =>
  address.startsWith(scheme) ? shown.get(address) : address;

export async function displayAddress(address: string): Promise<string> {
  const ready = readyDisplayAddress(address);
  if (ready !== undefined) return ready;
  const bytes = await readBytes(pathOf(address));
  // Looked up again after the wait, because another call may have made an address for the same
  // picture meanwhile, which would otherwise be replaced without being revoked.
  const made = shown.get(address) ?? URL.createObjectURL(new Blob([bytes], { type: 'image/jpeg' }));
  shown.set(address, made);
  // A Map runs in order of insertion, so the 101st picture drops the one added first, even if that
  // was asked for recently.
  for (const [oldest, itsAddress] of shown) {
    if (shown.size <= mostShown) break;
    URL.revokeObjectURL(itsAddress);
    shown.delete(oldest);
  }
  return made;
}
