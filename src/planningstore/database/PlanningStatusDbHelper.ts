import type { PlanningLevelType } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import type { PlanningStatus } from '../PlanningStatus';
import type { PlanningItemBase } from '../planningItems';
import { updateExternalStatus } from './queryPlanning';

/** Logs a status that cannot be written: the driver's workflow goes on. */
export const PlanningStatusDbHelper = {
  async updatePlanningStatus(
    db: DbHelper | undefined,
    item: PlanningItemBase,
    status: PlanningStatus,
  ): Promise<void> {
    try {
      const result = await updateExternalStatus(db, item.planningId, item.getPlanningLevel(), status);
      logger.info(LogFeatures.PLANNING, 'PlanningStatusDbHelper | updatePlanningStatus | updated ', result);
    } catch (error) {
      logger.error(
        LogFeatures.PLANNING,
        'PlanningStatusDbHelper | updatePlanningStatus(db, ',
        outlineOf(item),
        ', ',
        status,
        ') failed: ',
        error,
      );
    }
  },

  async updatePlanningStatusById(
    db: DbHelper | undefined,
    planningId: number,
    level: PlanningLevelType,
    status: PlanningStatus,
  ): Promise<void> {
    try {
      logger.info(
        LogFeatures.PLANNING,
        'PlanningStatusDbHelper | updatePlanningStatusById | before updated ',
      );
      const result = await updateExternalStatus(db, planningId, level, status);
      logger.info(
        LogFeatures.PLANNING,
        'PlanningStatusDbHelper | updatePlanningStatusById | updated ',
        result,
      );
    } catch (error) {
      logger.error(
        LogFeatures.PLANNING,
        'PlanningStatusDbHelper | updatePlanningStatusById(db, ',
        planningId,
        ', ',
        level,
        ', ',
        status,
        ') failed: ',
        error,
      );
    }
  },
};
