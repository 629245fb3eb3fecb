import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { type Page, test } from '@playwright/test';
import { stepOutOfApp } from './reopenApp';

/** All texts in one of the browser's stores: the saved state, or the files with the logs. */
export function readStoredTexts(page: Page, what: 'values' | 'files'): Promise<string> {
  return page.evaluate(async (name) => {
    const done = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const database = await done(indexedDB.open(name));
    const stores = [...database.objectStoreNames];
    const values = await Promise.all(
      stores.map((store) => done(database.transaction(store).objectStore(store).getAll())),
    );
    database.close();
    return values
      .flat()
      .filter((value) => typeof value === 'string')
      .join('\n');
  }, `corvanta-${what}`);
}

export interface DeviceContents {
  savedState: string;
  logs: string;
  /** The paths of all files except the logs. */
  files: string[];
  /** The rows of each table, by names such as "planning.db trips". */
  tables: Record<string, Record<string, unknown>[]>;
}

/** Closes the app and reads the data that it has left on the device. */
export async function readDevice(page: Page): Promise<DeviceContents> {
  await stepOutOfApp(page);
  const folder = test.info().outputPath('databases');
  mkdirSync(folder, { recursive: true });
  const copies = await page.evaluate(copyDatabases);
  for (const [name, bytes] of copies) writeFileSync(join(folder, name), bytes);
  const tables: DeviceContents['tables'] = {};
  for (const [file] of copies.filter(([name]) => !name.endsWith('-journal'))) {
    const db = new DatabaseSync(join(folder, file));
    for (const { name } of db.prepare("SELECT name FROM sqlite_master WHERE type = 'table'").all()) {
      tables[`${file} ${name}`] = db.prepare(`SELECT * FROM "${name}"`).all();
    }
    db.close();
  }
  const files = (await page.evaluate(listFiles)).filter((path) => !path.startsWith('logs'));
  const [savedState, logs] = [await readStoredTexts(page, 'values'), await readStoredTexts(page, 'files')];
  return { savedState, logs, files, tables };
}

/** The tables with a row that contains these words, without rows for which `isSetApart` is true. */
export const tablesThatHold = (
  { tables }: DeviceContents,
  words: RegExp,
  isSetApart = (_row: Record<string, unknown>) => false,
): string[] =>
  Object.entries(tables)
    .filter(([, rows]) => rows.some((row) => words.test(JSON.stringify(row)) && !isSetApart(row)))
    .map(([name]) => name);

/** Runs in the page. Each file in SQLite's pool starts with a block that has its name. */
async function copyDatabases(): Promise<[name: string, bytes: Uint8Array][]> {
  const pool = await (await navigator.storage.getDirectory()).getDirectoryHandle('expo-sqlite');
  const copies: [string, Uint8Array][] = [];
  for await (const name of pool.keys()) {
    const file = await (await pool.getFileHandle(name)).getFile();
    const path = (await file.slice(0, 512).text()).split('\0')[0]?.split('/').at(-1);
    if (path) copies.push([path, new Uint8Array(await file.slice(4096).arrayBuffer())]);
  }
  return copies;
}

/** Runs in the page. */
function listFiles(): Promise<string[]> {
  return new Promise((resolve) => {
    const opening = indexedDB.open('corvanta-files');
    opening.onsuccess = () => {
      const keys = opening.result.transaction('heads').objectStore('heads').getAllKeys();
      keys.onsuccess = () => resolve(keys.result.map(String));
    };
  });
}
