import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import type { AppThunk } from '@/core/store/storeTypes';
import type { DriverPreferences } from '@/settings/data/DriverPreferences';
import type { ServiceTimeCards } from '../data/serviceTimeCards';

export const serviceTimesActionTypes = {
  updateRestingTimes: 'UPDATE_RESTING_TIMES',
  updateDrivingTimes: 'UPDATE_DRIVING_TIMES',
  updateTabNavigationIndex: 'UPDATE_TAB_NAVIGATION_INDEX',
  updateDrivingTimesLoadingState: 'UPDATE_DRIVING_TIMES_LOADING_STATE',
  updateRestingTimesLoadingState: 'UPDATE_RESTING_TIMES_LOADING_STATE',
  setTimesAsOf: 'SET_TIMES_AS_OF',
  setDetailedView: 'SET_DETAILED_VIEW',
  setReorderAlert: 'SET_REORDER_ALERT',
  setServiceTimesShadow: 'SET_SERVICE_TIMES_SHADOW',
  setAvailDashboardContent: 'SET_AVAIL_DASHBOARD_CONTENT',
  setGotoServiceTimeSetting: 'SET_GO_TO_SERVICETIME_SETTING',
  setPreferenceRequestContent: 'SET_PREFERENCE_REQUEST_CONTENT',
  /** The payload is a boolean. The vehicle link uses the same type for its own loader, with a record as payload. */
  setLoaderVisible: 'SET_LOADER_VISIBLE',
} as const;

export const serviceTimesLoadingStates = {
  init: 'init',
  loading: 'loading',
  failed: 'failed',
  success: 'success',
} as const;

export interface LoadingState {
  loadingState: keyof typeof serviceTimesLoadingStates;
  error?: unknown;
  /** Milliseconds since 1970. */
  lastSuccess?: number;
}

interface DetailedView {
  flag: boolean;
  id?: DashboardCard;
  /** The name of the tab whose card was pressed, in the driver's language. */
  block?: string;
}

const types = serviceTimesActionTypes;

const creators = {
  updateSelectedTab: (index: number) => ({ type: types.updateTabNavigationIndex, payload: index }),
  setTimesAsOf: (seconds: number) => ({ type: types.setTimesAsOf, payload: seconds }),
  setDetailedView: (view: DetailedView) => ({ type: types.setDetailedView, payload: view }),
  /** True once the driver has closed the hint about the order of the cards. */
  setReorderAlert: (flag: boolean) => ({ type: types.setReorderAlert, payload: flag }),
  setServiceTimesShadow: (flag: boolean) => ({ type: types.setServiceTimesShadow, payload: flag }),
  setGoToServicetimeSetting: (flag: boolean) => ({ type: types.setGotoServiceTimeSetting, payload: flag }),
  setAvailDashboardContent: (ids: DashboardCard[]) => ({
    type: types.setAvailDashboardContent,
    payload: ids,
  }),
  /** Stores the driver's preferences as they were last received or sent. */
  setPreferenceRequestContent: (body: DriverPreferences) => ({
    type: types.setPreferenceRequestContent,
    payload: body,
  }),
};

type CardsType = typeof types.updateDrivingTimes | typeof types.updateRestingTimes;
type LoadingType = typeof types.updateDrivingTimesLoadingState | typeof types.updateRestingTimesLoadingState;

export type ServiceTimesAction =
  | ReturnType<(typeof creators)[keyof typeof creators]>
  | { type: CardsType; payload: ServiceTimeCards }
  | { type: LoadingType; payload: Omit<LoadingState, 'lastSuccess'> }
  | { type: typeof types.setLoaderVisible; payload: unknown };

const updateCards =
  (loadingType: LoadingType, type: CardsType) =>
  (cards: ServiceTimeCards): AppThunk =>
  (dispatch) => {
    dispatch({ type: loadingType, payload: { loadingState: serviceTimesLoadingStates.loading } });
    dispatch({ type, payload: cards });
  };

const serviceTimesActions = {
  ...creators,
  updateDrivingTimes: updateCards(types.updateDrivingTimesLoadingState, types.updateDrivingTimes),
  updateRestingTimes: updateCards(types.updateRestingTimesLoadingState, types.updateRestingTimes),
};

export default serviceTimesActions;
