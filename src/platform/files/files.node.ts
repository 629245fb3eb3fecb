/*
 * Gives the file functions on Node's file system, below one root folder that is chosen when the
 * module loads. Nothing here creates that root by itself, so makeDir has to run before the first
 * write into a new folder.
 */
import { rmSync } from 'node:fs';
import { appendFile, mkdir, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { FileEntry } from './files';

const root = process.env.CORVANTA_DATA_DIR ?? passingFolder();

export const documentsFolder = root;
export const logFolder = join(root, 'logs');

export async function listFiles(dir: string): Promise<FileEntry[]> {
  // Lists direct children only, and rejects when the folder does not exist.
  const entries = await readdir(dir, { withFileTypes: true });
  return entries.map((entry) => ({
    name: entry.name,
    path: join(dir, entry.name),
    isFile: entry.isFile(),
  }));
}

export async function makeDir(dir: string): Promise<void> {
  await mkdir(dir, { recursive: true });
}

export const pauseBetweenAppends: number = 0;

export const appendText = (path: string, text: string): Promise<void> => appendFile(path, text);
export const writeText = (path: string, text: string): Promise<void> => writeFile(path, text);
export const readText = (path: string): Promise<string> => readFile(path, 'utf8');
/**
 * Node takes a string as a plain path, so the scheme has to go.
 */
export const readBase64 = (uri: string): Promise<string> => readFile(uri.replace(/^file:\/\//, ''), 'base64');
export const fileSize = async (path: string): Promise<number> => (await stat(path)).size;
export const deleteFile = (path: string): Promise<void> => rm(path);

function passingFolder(): string {
  const folder = join(tmpdir(), `corvanta-${process.pid}-${Math.random().toString(36).slice(2)}`);
  // An exit handler can only do synchronous work, hence rmSync; force covers a folder that was
  // never created.
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
  return folder;
}
