/** Files that the app keeps for the driver. Every function takes a path, or its address with "file://" in front. */
import { Directory, File } from 'expo-file-system';
import { documentsFolder } from './files';

/** An iPhone gives the app's folder another name with every new version, and what was stored has the old one. */
const iosFolder = /\/Containers\/Data\/Application\/[^/]+/;
const ownFolder = iosFolder.exec(documentsFolder)?.[0];

/** Not joined by `File`: that leaves signs such as [, ] and | as they are, and Android refuses such an address. */
export const pathIn = (folder: string, name: string): string =>
  `${folder.replace(/\/$/, '')}/${encodeURIComponent(name)}`;

/** What the other functions of the file system take for an address. */
export const pathOf = (address: string): string =>
  ownFolder ? address.replace(iosFolder, ownFolder) : address;

const fileAt = (address: string) => new File(pathOf(address));
const folderAt = (address: string) => new Directory(pathOf(address));

export const fileExists = async (path: string): Promise<boolean> => fileAt(path).exists;

export const folderExists = async (path: string): Promise<boolean> => folderAt(path).exists;

/** The names of files and folders; none when the folder is not there. */
export async function listNames(folder: string): Promise<string[]> {
  const directory = folderAt(folder);
  return directory.exists ? directory.list().map(({ name }) => name) : [];
}

/** Deletes a file, or a folder with all that is in it. One that is gone already is no failure. */
export async function deleteTree(path: string): Promise<void> {
  const directory = folderAt(path);
  const entry = directory.exists ? directory : fileAt(path);
  if (entry.exists) entry.delete();
}

/** Also takes what a camera or chooser has given. */
export async function copyFile(from: string, to: string): Promise<void> {
  await fileAt(from).copy(fileAt(to), { overwrite: true });
}

/** In bytes; also of what a camera or chooser has given. */
export const sizeOf = async (path: string): Promise<number> => fileAt(path).info().size ?? 0;

/** The address under which a screen can show the picture, if it is at hand. A phone shows files as they are. */
export const readyDisplayAddress = (address: string): string | undefined => pathOf(address);

export const displayAddress = async (address: string): Promise<string> => pathOf(address);
