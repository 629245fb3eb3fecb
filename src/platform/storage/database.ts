import { deleteDatabaseAsync, openDatabaseAsync } from 'expo-sqlite';
import { expoConnection } from './expoConnection';
import { sharedDatabases } from './sharedDatabases';

/** Database files by name. `openDatabase` creates a missing file. */
export const { wakeDatabase, openDatabase, deleteDatabase } = sharedDatabases({
  connect: (name) => expoConnection(name, 'PRAGMA journal_mode = WAL'),
  async remove(name) {
    // Deleting a file that does not exist would fail.
    await (await openDatabaseAsync(name)).closeAsync();
    await deleteDatabaseAsync(name);
  },
});
