import { PlanningLevelType } from 'questionpath';
import type { RootState } from '@/core/store/storeTypes';

/** The place that the driver works on: the one that he chose in the planning, else the one that the path began with. */
export function getPlaceId({ planning, questionPath }: RootState): number | undefined {
  const { rootPlanningContext, planningContext } = questionPath.activities;
  const start = rootPlanningContext ?? planningContext;
  return (
    planning.selectedPlanItem.PlanningId ??
    (start?.planningLevel === PlanningLevelType.Place ? start.planningId : undefined)
  );
}
