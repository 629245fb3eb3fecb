import type { UnknownAction } from 'redux';

export interface PlanningState {
  selectedPlanItem: Record<string, unknown>;
}

export const planningStartState: PlanningState = { selectedPlanItem: {} };

export function planningReducer(
  state: PlanningState | undefined = planningStartState,
  _action: UnknownAction,
): PlanningState {
  return state;
}
