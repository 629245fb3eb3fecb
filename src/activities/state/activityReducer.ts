import type { UnknownAction } from 'redux';

export interface ActivityV1State {
  loadingState: string;
  activityData: unknown[];
  currentActivity?: unknown;
  selectedActivity?: unknown;
}

export const activityV1StartState: ActivityV1State = { loadingState: 'init', activityData: [] };

export function activityReducer(
  state: ActivityV1State | undefined = activityV1StartState,
  _action: UnknownAction,
): ActivityV1State {
  return state;
}
