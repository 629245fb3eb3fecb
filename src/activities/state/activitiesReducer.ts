import type { UnknownAction } from 'redux';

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
  _action: UnknownAction,
): ActivitiesState {
  return state;
}
