import type { UnknownAction } from 'redux';
import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import type { DriverPreferences } from '@/settings/data/DriverPreferences';
import { requestBody } from './requestBody';
import type serviceTimesActions from './serviceTimesActions';
import { serviceTimesActionTypes as types } from './serviceTimesActions';

export interface ServiceTimesState {
  /** The cards of the dashboard, in the order in which they are shown. */
  dashboardScreenContent: DashboardCard[];
  /** The driver's preferences as they were last received or sent. */
  preferenceRequestContent: DriverPreferences;
}

export const serviceTimesStartState: ServiceTimesState = {
  dashboardScreenContent: ['drivingTime', 'dailyAmplitude', 'dailyDrivingTime'],
  preferenceRequestContent: requestBody,
};

type ServiceTimesAction = ReturnType<(typeof serviceTimesActions)[keyof typeof serviceTimesActions]>;

export function serviceTimesReducer(
  state: ServiceTimesState | undefined = serviceTimesStartState,
  unknownAction: UnknownAction,
): ServiceTimesState {
  const action = unknownAction as ServiceTimesAction;
  switch (action.type) {
    case types.setAvailDashboardContent:
      return { ...state, dashboardScreenContent: action.payload };
    case types.setPreferenceRequestContent:
      return { ...state, preferenceRequestContent: action.payload };
    default:
      return state;
  }
}
