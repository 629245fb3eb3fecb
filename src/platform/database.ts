import { deleteDatabaseAsync } from 'expo-sqlite';
import { expoConnection } from './expoConnection';
import { sharedDatabases } from './sharedDatabases';

/** Opens the database file of that name, and creates it when it is missing. */
export const { openDatabase, deleteDatabase } = sharedDatabases({
  connect: expoConnection,
  remove: (name) => deleteDatabaseAsync(name),
});
