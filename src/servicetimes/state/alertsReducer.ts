import type { UnknownAction } from 'redux';
import type { alertActions, DriverAlert } from './alertActions';
import { alertActionTypes } from './alertActions';

type AlertAction = ReturnType<(typeof alertActions)[keyof typeof alertActions]>;

/** Kept until the app is closed, also when another driver signs in. */
export interface AlertsState {
  ignoredDriverAlerts: DriverAlert[];
}

export const initialState: AlertsState = { ignoredDriverAlerts: [] };

export function alertsReducer(
  state: AlertsState | undefined = initialState,
  unknownAction: UnknownAction,
): AlertsState {
  const action = unknownAction as AlertAction;
  if (action.type !== alertActionTypes.ignoreAlert) return state;
  return { ...state, ignoredDriverAlerts: [...state.ignoredDriverAlerts, action.payload] };
}
