import type { UnknownAction } from 'redux';
import { auth0ActionTypes } from '../../core/signin/state/auth0ActionTypes';
import type { activityActionsV2 } from './activityActionsV2';
import { activityActionTypesV2 as types } from './activityActionTypesV2';

type ActivitiesAction =
  | ReturnType<(typeof activityActionsV2)[keyof typeof activityActionsV2]>
  | { type: typeof auth0ActionTypes.logout };

/** The activity history that the fleet platform sends, and how its screens stand. */
export interface ActivitiesState {
  /** Trips, each with its activities in `data`. */
  activityGroup: unknown[];
  activityDetails: Record<string, unknown>;
  showLoader: boolean;
  showSnackbar: boolean;
  isActivityDetailsOpen: boolean;
  filterIndex: number;
  filterCustomRange: unknown;
  tripsLocations: unknown[];
  address: unknown[];
  assets: unknown[];
  drivingDistance: string;
  showErrorMessage: boolean;
  isDataSyncing: boolean;
  enableDriverActivitySelection: boolean;
}

export const activitiesStartState: ActivitiesState = {
  activityGroup: [],
  activityDetails: {},
  showLoader: true,
  showSnackbar: false,
  isActivityDetailsOpen: false,
  filterIndex: 0,
  filterCustomRange: null,
  tripsLocations: [],
  address: [],
  assets: [],
  drivingDistance: '',
  showErrorMessage: false,
  isDataSyncing: false,
  enableDriverActivitySelection: false,
};

export function activitiesReducer(
  state: ActivitiesState | undefined = activitiesStartState,
  unknownAction: UnknownAction,
): ActivitiesState {
  const action = unknownAction as ActivitiesAction;
  switch (action.type) {
    case types.setShowLoader:
      return { ...state, showLoader: action.payload };
    case types.showErrorMessage:
      return { ...state, showErrorMessage: action.payload };
    case types.setDataSyncing:
      return { ...state, isDataSyncing: action.payload };
    case types.enableDriverActivitySelection:
      return { ...state, enableDriverActivitySelection: action.payload };
    case auth0ActionTypes.logout:
      return activitiesStartState;
    default:
      return state;
  }
}
