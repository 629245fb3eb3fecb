import { copyFile as copy, readdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';

export const pathIn = (folder: string, name: string): string => join(folder, name);

export const pathOf = (address: string): string => address.replace(/^file:\/\//, '');

/**
 * Any failure of stat counts as absence, so the two checks below answer false instead of
 * rejecting.
 */
const entryAt = (path: string) => stat(pathOf(path)).catch(() => undefined);

export const fileExists = async (path: string): Promise<boolean> => (await entryAt(path))?.isFile() ?? false;

export const folderExists = async (path: string): Promise<boolean> =>
  (await entryAt(path))?.isDirectory() ?? false;

/**
 * readdir would reject for a missing folder; the check turns that into an empty list.
 */
export const listNames = async (folder: string): Promise<string[]> =>
  (await folderExists(folder)) ? readdir(pathOf(folder)) : [];

/**
 * With force, deleting what does not exist succeeds.
 */
export const deleteTree = (path: string): Promise<void> => rm(pathOf(path), { recursive: true, force: true });

export const copyFile = (from: string, to: string): Promise<void> => copy(pathOf(from), pathOf(to));

export const sizeOf = async (path: string): Promise<number> => (await stat(pathOf(path))).size;

/**
 * Needs no preparation, so the address is ready at once and stays unchanged.
 */
export const readyDisplayAddress = (address: string): string | undefined => address;

export const displayAddress = async (address: string): Promise<string> => address;
