import type { UnknownAction } from 'redux';

export type ServiceTimesState = Record<string, unknown>;

export const serviceTimesStartState: ServiceTimesState = {};

export function serviceTimesReducer(
  state: ServiceTimesState | undefined = serviceTimesStartState,
  _action: UnknownAction,
): ServiceTimesState {
  return state;
}
