import { Directory, File, Paths } from 'expo-file-system';

export interface FileEntry {
  name: string;
  path: string;
  isFile: boolean;
}

/** The folder of the app's documents, without a slash at the end. */
export const documentsFolder = Paths.document.uri.replace(/\/$/, '');

// Inside the app's documents, because mail programs can only attach files from there.
export const logFolder = new Directory(Paths.document, 'logs').uri.replace(/\/$/, '');

export async function listFiles(dir: string): Promise<FileEntry[]> {
  return new Directory(dir)
    .list()
    .map((entry) => ({ name: entry.name, path: entry.uri, isFile: entry instanceof File }));
}

export async function makeDir(dir: string): Promise<void> {
  new Directory(dir).create({ intermediates: true, idempotent: true });
}

/** Milliseconds during which a caller should collect texts before it calls `appendText`. */
export const pauseBetweenAppends: number = 0;

/** Appends the text to the file. Creates the file if it does not exist. */
export function appendText(path: string, text: string): Promise<void> {
  return new File(path).write(text, { append: true });
}

export function writeText(path: string, text: string): Promise<void> {
  return new File(path).write(text);
}

export function readText(path: string): Promise<string> {
  return new File(path).text();
}

export function readBase64(path: string): Promise<string> {
  return new File(path).base64();
}

export async function fileSize(path: string): Promise<number> {
  const { exists, size } = new File(path).info();
  if (!exists) throw new Error(`There is no file ${path}`);
  return size ?? 0;
}

export async function deleteFile(path: string): Promise<void> {
  new File(path).delete();
}
