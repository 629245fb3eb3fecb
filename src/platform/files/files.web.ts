/*
 * Stores files in IndexedDB, split over two stores: a head for each path with its size and number
 * of parts, and the content under keys of path and index. Writers change both stores in one
 * transaction, so that they agree. Readers first look for the head, which decides whether a file
 * exists, and then fetch the parts in the order of their keys. A part is a text or bytes,
 * depending on the function that wrote it.
 */
import { browserStores } from '../storage/browserStores';
import { bytesToBase64 } from './base64';
import type { FileEntry } from './files';

/** A file is stored in parts, one for each `appendText`, so that appending copies nothing. */
interface Head {
  /**
   * Counted in bytes of UTF-8, not in characters.
   */
  size: number;
  /**
   * Also the index that the next appended part gets.
   */
  parts: number;
}

const inTransaction = browserStores('corvanta-files', ['heads', 'parts']);

export const documentsFolder = 'documents';
export const logFolder = 'logs';

export async function listFiles(dir: string): Promise<FileEntry[]> {
  // The slash keeps out neighbours: "logs" finds "logs/a.txt" but not "logs2/a.txt". Files in
  // deeper folders are found too, with names such as "old/a.txt".
  const inside = IDBKeyRange.bound(`${dir}/`, `${dir}/\uffff`);
  const paths = await inTransaction('readonly', ({ heads }) => heads.getAllKeys(inside));
  return paths.map((path) => ({
    name: String(path).slice(dir.length + 1),
    path: String(path),
    isFile: true,
  }));
}

/** A folder exists as soon as it contains a file. */
export async function makeDir(_dir: string): Promise<void> {}

/** Each `appendText` is a transaction, which blocks the page for a millisecond. */
export const pauseBetweenAppends: number = 250;

export async function appendText(path: string, text: string): Promise<void> {
  const length = new TextEncoder().encode(text).length;
  await inTransaction<Head | undefined>('readwrite', ({ heads, parts }) => {
    const request = heads.get(path);
    // The new part's index is known only once the head has been read, and both writes must join
    // the same transaction. With a head of size 10 and 2 parts, appending 3 bytes stores the part
    // at index 2 and a head of size 13 and 3 parts.
    request.onsuccess = () => {
      const before: Head = request.result ?? { size: 0, parts: 0 };
      parts.put(text, [path, before.parts]);
      heads.put({ size: before.size + length, parts: before.parts + 1 } satisfies Head, path);
    };
    return request;
  });
}

export async function writeText(path: string, text: string): Promise<void> {
  const head: Head = { size: new TextEncoder().encode(text).length, parts: 1 };
  await inTransaction('readwrite', ({ heads, parts }) => {
    // Without this, an earlier file of several parts would leave those from index 1 on, and they
    // would be read as the end of the new text.
    parts.delete(partsOf(path));
    parts.put(text, [path, 0]);
    return heads.put(head, path);
  });
}

/** Replaces the file in one step. */
export async function writeBytes(path: string, chunks: readonly Uint8Array[]): Promise<void> {
  const size = chunks.reduce((sum, { length }) => sum + length, 0);
  await inTransaction('readwrite', ({ heads, parts }) => {
    parts.delete(partsOf(path));
    for (const [index, chunk] of chunks.entries()) parts.put(chunk, [path, index]);
    // Without chunks there is still a head, so an empty file exists with size 0.
    return heads.put({ size, parts: chunks.length } satisfies Head, path);
  });
}

export async function readText(path: string): Promise<string> {
  const parts = await readParts(path);
  // Bytes are joined before they are decoded, because a character of several bytes may be split
  // between two chunks.
  return parts.every((part) => typeof part === 'string')
    ? parts.join('')
    : new TextDecoder().decode(joinBytes(parts));
}

export const readBase64 = async (path: string): Promise<string> => bytesToBase64(await readBytes(path));

/** Also reads the addresses that a browser gives to pictures. */
export async function readBytes(path: string): Promise<Uint8Array<ArrayBuffer>> {
  if (/^(blob|data):/.test(path)) return new Uint8Array(await (await fetch(path)).arrayBuffer());
  return joinBytes(await readParts(path));
}

export async function fileSize(path: string): Promise<number> {
  const head = await inTransaction<Head | undefined>('readonly', ({ heads }) => heads.get(path));
  if (!head) throw new Error(`There is no file ${path}`);
  return head.size;
}

export async function deleteFile(path: string): Promise<void> {
  await inTransaction('readwrite', ({ heads, parts }) => {
    parts.delete(partsOf(path));
    return heads.delete(path);
  });
}

async function readParts(path: string): Promise<(string | Uint8Array)[]> {
  // Rejects when there is no such file; getAll alone would give an empty list, as for an empty
  // file.
  await fileSize(path);
  return inTransaction('readonly', ({ parts }) => parts.getAll(partsOf(path)));
}

function joinBytes(parts: readonly (string | Uint8Array)[]): Uint8Array<ArrayBuffer> {
  const chunks = parts.map((part) => (typeof part === 'string' ? new TextEncoder().encode(part) : part));
  const joined = new Uint8Array(chunks.reduce((sum, { length }) => sum + length, 0));
  let position = 0;
  for (const chunk of chunks) {
    joined.set(chunk, position);
    position += chunk.length;
  }
  return joined;
}

function partsOf(path: string): IDBKeyRange {
  // IndexedDB sorts a shorter array before its extensions, and arrays after numbers, so these
  // bounds enclose the path's parts whatever their index.
  return IDBKeyRange.bound([path], [path, []]);
}
