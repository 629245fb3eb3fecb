import type { PlanningLevelType } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import type { PlanningStatusWriter } from '../PlanningQueries';
import type { PlanningStatus } from '../PlanningStatus';
import type { PlanningItemBase } from '../planningItems';
import { PlanningStatusDbHelper } from './PlanningStatusDbHelper';

export class PlanningStatusProvider implements PlanningStatusWriter {
  constructor(readonly dbHelper: DbHelper | undefined) {}

  async updatePlanningStatus(
    planningItem: PlanningItemBase | undefined,
    status: PlanningStatus | undefined,
  ): Promise<void> {
    if (!planningItem || !status) return;
    await PlanningStatusDbHelper.updatePlanningStatus(this.dbHelper, planningItem, status);
  }

  async updatePlanningStatusById(
    planningId: number | undefined,
    planningLevel: PlanningLevelType | undefined,
    status: PlanningStatus | undefined,
  ): Promise<void> {
    if (!planningId || !planningLevel || !status) return;
    await PlanningStatusDbHelper.updatePlanningStatusById(this.dbHelper, planningId, planningLevel, status);
  }
}
