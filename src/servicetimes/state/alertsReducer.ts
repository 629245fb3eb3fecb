import type { UnknownAction } from 'redux';
import type { alertActions, DriverAlert } from './alertActions';
import { alertActionTypes } from './alertActions';

type AlertAction = ReturnType<(typeof alertActions)[keyof typeof alertActions]>;

/** Notices that a driver has closed. They stay closed until the app is ended, also after another sign-in. */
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
