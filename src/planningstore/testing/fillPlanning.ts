import type { DbHelper } from '@/core/database/DbHelper';
import type { SqlParameter } from '@/platform/storage/sql';
import { initPlanningDb } from '../database/planningDatabase';

type Rows = Readonly<Record<string, readonly Readonly<Record<string, SqlParameter>>[]>>;

/** Fills the tables with these rows, after deleting all others. */
export async function fillPlanning(tables: Rows): Promise<DbHelper> {
  const db = (await initPlanningDb())!;
  await db.recreate();
  for (const [table, rows] of Object.entries(tables)) {
    for (const row of rows) await db.insertRows(table, Object.keys(row), Object.values(row));
  }
  return db;
}
