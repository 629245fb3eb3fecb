import type { Action } from 'questionpath';
import type { UnknownAction } from 'redux';

export interface PlanningState {
  selectedPlanItem: { PlanningId?: number; [field: string]: unknown };
  /** The driver has confirmed the running question path with its button. */
  isConfirmQPClicked?: boolean;
  isPlacesOfTrips?: boolean;
  /** The action that runs for a planned place; an empty record when there is none. */
  currentActivity?: Action | Record<string, never>;
}

export const planningStartState: PlanningState = { selectedPlanItem: {} };

export function planningReducer(
  state: PlanningState | undefined = planningStartState,
  _action: UnknownAction,
): PlanningState {
  return state;
}
