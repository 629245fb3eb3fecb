/*
 * Looks up the ids of jobs and products that can be selected in a planning context.
 */
import type { PlanningContextProxy } from '../values/PlanningContextProxy';

export interface PlanningDataProvider {
  getSelectableJobIdsAsync(planningContext: PlanningContextProxy): Promise<number[] | undefined>;
  getSelectableProductIdsAsync(planningContext: PlanningContextProxy): Promise<number[] | undefined>;
}
