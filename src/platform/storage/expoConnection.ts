import { openDatabaseAsync, type SQLiteStatement } from 'expo-sqlite';
import type { SqlConnection } from './sharedDatabases';
import type { SqlRow, SqlValue } from './sql';

const keptStatements = 30;

export async function expoConnection(name: string, journal: string): Promise<SqlConnection> {
  const database = await openDatabaseAsync(name);
  await database.execAsync(journal);
  const prepared = new Map<string, SQLiteStatement>();

  async function forget(sql: string): Promise<void> {
    const statement = prepared.get(sql);
    prepared.delete(sql);
    await statement?.finalizeAsync();
  }

  /** Preparing a statement takes a call to the native side, and most statements are repeated. */
  async function prepare(sql: string): Promise<SQLiteStatement> {
    const known = prepared.get(sql);
    if (known) return known;
    for (const [oldest] of prepared) {
      if (prepared.size < keptStatements) break;
      await forget(oldest);
    }
    const statement = await database.prepareAsync(sql);
    prepared.set(sql, statement);
    return statement;
  }

  return {
    async run(sql, parameters: SqlValue[]) {
      const statement = await prepare(sql);
      try {
        const result = await statement.executeAsync<SqlRow>(parameters);
        const rows = await result.getAllAsync();
        return {
          rows: { length: rows.length, item: (index) => rows[index]! },
          rowsAffected: rows.length > 0 ? 0 : result.changes,
          insertId: rows.length > 0 ? undefined : result.lastInsertRowId,
        };
      } catch (error) {
        // A failed statement stays active and would block the end of the transaction.
        await forget(sql).catch(() => undefined);
        throw error;
      }
    },
    async close() {
      for (const sql of [...prepared.keys()]) await forget(sql).catch(() => undefined);
      await database.closeAsync();
    },
  };
}
