import type { PlanningLevelType } from 'questionpath';
import type { PlanningItemBase } from './PlanningItemBase';
import type { PlanningStatus } from './PlanningStatus';

/**
 * Changes the status of planning items, but not of finished and canceled ones. Nothing happens when an argument is
 * missing or 0. A failure is logged and never reaches the caller.
 */
export interface PlanningStatusWriter {
  updatePlanningStatus(
    planningItem: PlanningItemBase | undefined,
    status: PlanningStatus | undefined,
  ): Promise<void>;
  updatePlanningStatusById(
    planningId: number | undefined,
    planningLevel: PlanningLevelType | undefined,
    status: PlanningStatus | undefined,
  ): Promise<void>;
}
