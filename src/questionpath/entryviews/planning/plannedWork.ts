import { ActionType, type PlanningContextProxy } from 'questionpath';
import type { RootState } from '@/core/store/storeTypes';
import { getStartPlaceId } from '@/planningstore/openWork';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';

/**
 * The workflow that tells what its questions are about. A registration keeps its own place, since the driver can put it
 * aside and go on at another one. Without a place it is about his activity.
 */
function getPlannedPath({ questionPath }: RootState, actionType: ActionType | undefined) {
  const own = questionPath[getActionTypeName(actionType)];
  return own.planningContext ? own : questionPath.activities;
}

/** The place, order or product that the question is about. */
export const getPlannedItem = (state: RootState, actionType?: ActionType): PlanningContextProxy | undefined =>
  getPlannedPath(state, actionType).planningContext;

/** The place that the workflow began at, else the one that the driver has chosen in the planning. */
export function getPlaceId(state: RootState, actionType = ActionType.Activity): number | undefined {
  const { rootPlanningContext, planningContext } = getPlannedPath(state, actionType);
  return (
    getStartPlaceId(rootPlanningContext ?? planningContext) ?? state.planning.selectedPlanItem.PlanningId
  );
}
