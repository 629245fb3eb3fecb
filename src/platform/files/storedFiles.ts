/** Files that the app keeps for the driver. All functions take a path, with or without "file://". */
import { Directory, File } from 'expo-file-system';
import { documentsFolder } from './files';

/** On an iPhone the app's folder has another name after each update, so stored paths have the old one. */
const iosFolder = /\/Containers\/Data\/Application\/[^/]+/;
const ownFolder = iosFolder.exec(documentsFolder)?.[0];

/** Not joined by `File`, which leaves characters such as [, ] and | unescaped. Android refuses such an address. */
export const pathIn = (folder: string, name: string): string =>
  `${folder.replace(/\/$/, '')}/${encodeURIComponent(name)}`;

/** The address in the form that the other functions of the file system accept. */
export const pathOf = (address: string): string =>
  ownFolder ? address.replace(iosFolder, ownFolder) : address;

const fileAt = (address: string) => new File(pathOf(address));
const folderAt = (address: string) => new Directory(pathOf(address));

export const fileExists = async (path: string): Promise<boolean> => fileAt(path).exists;

export const folderExists = async (path: string): Promise<boolean> => folderAt(path).exists;

/** The names of the files and folders. Empty when the folder does not exist. */
export async function listNames(folder: string): Promise<string[]> {
  const directory = folderAt(folder);
  return directory.exists ? directory.list().map(({ name }) => name) : [];
}

/** Deletes a file, or a folder with its content. Succeeds when it does not exist. */
export async function deleteTree(path: string): Promise<void> {
  const directory = folderAt(path);
  const entry = directory.exists ? directory : fileAt(path);
  if (entry.exists) entry.delete();
}

/** Also copies files that a camera or chooser has returned. */
export async function copyFile(from: string, to: string): Promise<void> {
  await fileAt(from).copy(fileAt(to), { overwrite: true });
}

/** Bytes. Also works for files that a camera or chooser has returned. */
export const sizeOf = async (path: string): Promise<number> => fileAt(path).info().size ?? 0;

/** The address with which a screen can show the picture, if it is known already. A phone shows files directly. */
export const readyDisplayAddress = (address: string): string | undefined => pathOf(address);

export const displayAddress = async (address: string): Promise<string> => pathOf(address);
