import type { PlanningLevelType } from 'questionpath';
import type { DbHelper } from '../../core/database/DbHelper';
import type { SqlResultSet } from '../../platform/sql';
import { getPlanningAtWorkTableInfo } from './getPlanningAtWorkTableInfo';
import { PlanningStatus } from './PlanningStatus';
import { queryPlanning } from './queryPlanning';

/** A finished or canceled item keeps its status, and so does one that has none. */
export async function updateExternalStatus(
  db: DbHelper | undefined,
  planningId: number,
  level: PlanningLevelType,
  status: PlanningStatus,
): Promise<SqlResultSet> {
  const table = getPlanningAtWorkTableInfo(level);
  if (!table) throw new Error(`No planning items of level ${level}`);
  const now = Date.now();
  return queryPlanning(
    db,
    `UPDATE ${table} SET ExternalStatus=?, ExternalStatusTime=?, LastUpdate=? WHERE ${table}Id = ? AND ExternalStatus NOT IN(?,?)`,
    [status, now, now, planningId, PlanningStatus.Canceled, PlanningStatus.Finished],
  );
}
