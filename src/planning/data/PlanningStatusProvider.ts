import type { PlanningLevelType } from 'questionpath';
import type { DbHelper } from '../../core/database/DbHelper';
import type { PlanningItemBase } from './PlanningItemBase';
import type { PlanningStatus } from './PlanningStatus';
import { PlanningStatusDbHelper } from './PlanningStatusDbHelper';
import type { PlanningStatusWriter } from './PlanningStatusWriter';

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
