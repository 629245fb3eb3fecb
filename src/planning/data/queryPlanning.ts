import type { DbHelper } from '../../core/database/DbHelper';
import type { SqlParameter, SqlResultSet } from '../../platform/sql';

/** Rejects when the planning could not be opened, as it does when the statement fails. */
export async function queryPlanning(
  db: DbHelper | undefined,
  sql: string,
  parameters: readonly SqlParameter[] = [],
): Promise<SqlResultSet> {
  if (!db) throw new Error('The planning is not open');
  return db.executeQuery(sql, parameters);
}
