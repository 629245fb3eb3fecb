import type { DbHelper } from '../../core/database/DbHelper';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { SqlResultSet } from '../../platform/sql';
import { queryPlanning } from './queryPlanning';

/** Shows (1) or hides (0) a product. A failure is logged and gives nothing. */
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
