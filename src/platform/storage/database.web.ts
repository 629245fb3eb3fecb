import { deleteDatabaseAsync } from 'expo-sqlite';
import { claimStorage } from './claimStorage';
import { expoConnection } from './expoConnection';
import { type SqlConnection, sharedDatabases } from './sharedDatabases';

/** SQLite uses the files that it finds in this folder. Each database needs a second one for its journal. */
const poolFolder = 'expo-sqlite';
const poolSize = 32;

/** No other tab uses the files, so they stay locked. A kept journal saves three quarters of a transaction's time. */
const journal = 'PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = PERSIST';

let pool: Promise<void> | undefined;

/** Database files by name. `openDatabase` creates a missing file. */
export const { wakeDatabase, openDatabase, deleteDatabase } = sharedDatabases({
  async connect(name) {
    pool ??= preparePool();
    await pool;
    return connectInTurn(name);
  },
  async remove(name) {
    pool ??= preparePool();
    await pool;
    await deleteDatabaseAsync(name);
  },
});

async function preparePool(): Promise<void> {
  if (!navigator.locks || !navigator.storage) {
    throw new Error('The browser opens databases only for pages from https or from this machine');
  }
  await claimStorage();
  const root = await navigator.storage.getDirectory();
  const folder = await root.getDirectoryHandle(poolFolder, { create: true });
  let count = 0;
  for await (const _name of folder.keys()) count += 1;
  for (; count < poolSize; count++) await folder.getFileHandle(crypto.randomUUID(), { create: true });
}

let hasConnected = false;
let opening: Promise<unknown> = Promise.resolve();

/** One after the other, because files that are opened at the same time would all be the last one of them. */
function connectInTurn(name: string): Promise<SqlConnection> {
  const connection = opening.then(() => connectPatiently(name));
  opening = connection.catch(() => undefined);
  return connection;
}

/** After a reload, the last page may still hold the files for a moment. */
async function connectPatiently(name: string): Promise<SqlConnection> {
  for (let attempt = 1; ; attempt++) {
    try {
      const connection = await expoConnection(name, journal);
      hasConnected = true;
      return connection;
    } catch (error) {
      if (hasConnected || attempt === 10) throw error;
      await new Promise((resolve) => setTimeout(resolve, attempt * 50));
    }
  }
}
