import { deleteDatabaseAsync, openDatabaseAsync } from 'expo-sqlite';
import { expoConnection } from './expoConnection';
import { sharedDatabases } from './sharedDatabases';

/** The database files by their names. A missing one is created when it is opened. */
export const { wakeDatabase, openDatabase, deleteDatabase } = sharedDatabases({
  connect: (name) => expoConnection(name, 'PRAGMA journal_mode = WAL'),
  async remove(name) {
    // A file that was never there cannot be deleted, which would look like a failure.
    await (await openDatabaseAsync(name)).closeAsync();
    await deleteDatabaseAsync(name);
  },
});
