import type { UnknownAction } from 'redux';

export type AlertsState = Record<string, unknown>;

export const alertsStartState: AlertsState = {};

export function alertsReducer(
  state: AlertsState | undefined = alertsStartState,
  _action: UnknownAction,
): AlertsState {
  return state;
}
