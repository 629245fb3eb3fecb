import type { UnknownAction } from 'redux';

export interface ActivitiesState {
  activityGroup: unknown[];
}

export const activitiesStartState: ActivitiesState = { activityGroup: [] };

export function activitiesReducer(
  state: ActivitiesState | undefined = activitiesStartState,
  _action: UnknownAction,
): ActivitiesState {
  return state;
}
