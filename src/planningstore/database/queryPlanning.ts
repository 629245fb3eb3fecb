import type { PlanningLevelType } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { SqlParameter, SqlResultSet } from '@/platform/storage/sql';
import { PlanningStatus } from '../PlanningStatus';
import { getPlanningAtWorkTableInfo } from './getPlanningAtWorkTableInfo';

/** Rejects if the statement fails, or the planning is not open. */
export async function queryPlanning(
  db: DbHelper | undefined,
  sql: string,
  parameters: readonly SqlParameter[] = [],
): Promise<SqlResultSet> {
  if (!db) throw new Error('The planning is not open');
  return db.executeQuery(sql, parameters);
}

/** Does not change finished or canceled items, nor those without a status. */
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

/** Shows (1) or hides (0) a product. A failure is logged, and gives nothing. */
export async function updateProductStatus(
  db: DbHelper | undefined,
  shown: number,
  productId: number,
): Promise<SqlResultSet | undefined> {
  try {
    const result = await queryPlanning(db, 'update product set ShownToUser=? where ProductId=?', [
      shown,
      productId,
    ]);
    logger.info(LogFeatures.PLANNING, 'planningDbHelper | updateProductStatus | success: ', result);
    return result;
  } catch (error) {
    logger.error(LogFeatures.PLANNING, 'planningDbHelper | updateProductStatus | failed: ', error);
    return undefined;
  }
}
