import type { UnknownAction } from 'redux';
import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import type { DriverPreferences } from '@/settings/data/DriverPreferences';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { ServiceTimeCards } from '../data/serviceTimeCards';
import { requestBody } from './requestBody';
import type { LoadingState, ServiceTimesAction } from './serviceTimesActions';
import { serviceTimesLoadingStates, serviceTimesActionTypes as types } from './serviceTimesActions';

export interface ServiceTimesState {
  loadingStates: Record<'drivingTimes' | 'restingTimes', LoadingState>;
  /** The position of the selected tab among those that are shown. */
  activeTabIndex: number;
  drivingTimes?: ServiceTimeCards;
  restingTimes?: ServiceTimeCards;
  /** The time up to which the cards are right, in seconds since 1970. */
  timesAsOf?: number;
  detailedView: boolean;
  selectedIdForDetailedView?: DashboardCard;
  detailedViewOpenedFrom?: string;
  dontShowReorderAlert: boolean;
  isServiceTimesShadow: boolean;
  /** The settings have to open their page about the cards. */
  goToServiceTimeSetting: boolean;
  /** The cards of the dashboard in their order. */
  dashboardScreenContent: DashboardCard[];
  /** The driver's preferences as they were last received or sent. */
  preferenceRequestContent: DriverPreferences;
  loader: boolean;
}

export const serviceTimesStartState: ServiceTimesState = {
  loadingStates: {
    drivingTimes: { loadingState: serviceTimesLoadingStates.init },
    restingTimes: { loadingState: serviceTimesLoadingStates.init },
  },
  activeTabIndex: 0,
  detailedView: false,
  dontShowReorderAlert: false,
  isServiceTimesShadow: false,
  goToServiceTimeSetting: false,
  dashboardScreenContent: ['drivingTime', 'dailyAmplitude', 'dailyDrivingTime'],
  preferenceRequestContent: requestBody,
  loader: false,
};

export function serviceTimesReducer(
  state: ServiceTimesState | undefined = serviceTimesStartState,
  unknownAction: UnknownAction,
): ServiceTimesState {
  const action = unknownAction as ServiceTimesAction | { type: typeof auth0ActionTypes.logout };
  switch (action.type) {
    case types.updateRestingTimes:
      return { ...state, restingTimes: action.payload };
    case types.updateDrivingTimes:
      return { ...state, drivingTimes: action.payload };
    case types.setTimesAsOf:
      return { ...state, timesAsOf: action.payload };
    case types.updateTabNavigationIndex:
      return { ...state, activeTabIndex: action.payload };
    case types.updateDrivingTimesLoadingState:
      return withLoadingState(state, 'drivingTimes', action.payload);
    case types.updateRestingTimesLoadingState:
      return withLoadingState(state, 'restingTimes', action.payload);
    case types.setDetailedView: {
      const { flag, id, block } = action.payload;
      return { ...state, detailedView: flag, selectedIdForDetailedView: id, detailedViewOpenedFrom: block };
    }
    case types.setReorderAlert:
      return { ...state, dontShowReorderAlert: action.payload };
    case types.setServiceTimesShadow:
      return { ...state, isServiceTimesShadow: action.payload };
    case types.setAvailDashboardContent:
      return { ...state, dashboardScreenContent: action.payload };
    case types.setGotoServiceTimeSetting:
      return { ...state, goToServiceTimeSetting: action.payload };
    case types.setPreferenceRequestContent:
      return { ...state, preferenceRequestContent: action.payload };
    case types.setLoaderVisible:
      return typeof action.payload === 'boolean' ? { ...state, loader: action.payload } : state;
    case auth0ActionTypes.logout:
      return { ...state, drivingTimes: undefined, restingTimes: undefined, timesAsOf: undefined };
    default:
      return state;
  }
}

function withLoadingState(
  state: ServiceTimesState,
  cards: keyof ServiceTimesState['loadingStates'],
  { loadingState, error }: LoadingState,
): ServiceTimesState {
  const isSuccess = loadingState === serviceTimesLoadingStates.success;
  const lastSuccess = isSuccess ? Date.now() : state.loadingStates[cards].lastSuccess;
  return {
    ...state,
    loadingStates: { ...state.loadingStates, [cards]: { loadingState, error, lastSuccess } },
  };
}
