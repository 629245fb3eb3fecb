import type { UnknownAction } from 'redux';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type {
  ActivityTrip,
  CustomRange,
  PositionAddress,
  TripActivity,
  TripAsset,
  TripLocation,
} from '../history/ActivityTrip';
import type { activityActionsV2 } from './activityActionsV2';
import { activityActionTypesV2 as types } from './activityActionsV2';

type ActivitiesAction =
  | ReturnType<(typeof activityActionsV2)[keyof typeof activityActionsV2]>
  | { type: typeof auth0ActionTypes.logout };

/** The activity history of the fleet platform, and the state of its screens. */
export interface ActivitiesState {
  /** Newest first. */
  activityGroup: ActivityTrip[];
  /** Whether the history has come since he signed in. It may be empty. */
  isHistoryKnown: boolean;
  /** The activity of the detail sheet; empty when there is none. */
  activityDetails: Partial<TripActivity>;
  showLoader: boolean;
  showSnackbar: boolean;
  isActivityDetailsOpen: boolean;
  filterIndex: number;
  filterCustomRange: CustomRange | null;
  /** Newest first. */
  tripsLocations: TripLocation[];
  address: PositionAddress[];
  assets: TripAsset[];
  /** The distance of the running drive, as shown. */
  drivingDistance: string;
  showErrorMessage: boolean;
  isDataSyncing: boolean;
  enableDriverActivitySelection: boolean;
  /** When the driver has taken his last step, in milliseconds since 1970. */
  lastWorkTime: number;
}

export const activitiesStartState: ActivitiesState = {
  activityGroup: [],
  isHistoryKnown: false,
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
  lastWorkTime: 0,
};

export function activitiesReducer(
  state: ActivitiesState | undefined = activitiesStartState,
  unknownAction: UnknownAction,
): ActivitiesState {
  const action = unknownAction as ActivitiesAction;
  switch (action.type) {
    case types.setActivityHistory:
      return { ...state, activityGroup: action.payload, isHistoryKnown: true };
    case types.noteWorkTime:
      return { ...state, lastWorkTime: action.payload };
    case types.setActivityDetails:
      return { ...state, activityDetails: action.payload, isActivityDetailsOpen: action.activityState };
    case types.setShowLoader:
      return { ...state, showLoader: action.payload };
    case types.showSnackbar:
      return { ...state, showSnackbar: action.payload };
    case types.setActivityFilterIndex:
      return { ...state, filterIndex: action.payload };
    case types.setActivityFilterCustomRange:
      return { ...state, filterCustomRange: action.payload };
    case types.setLastLocations:
      return { ...state, tripsLocations: action.payload };
    case types.insertNewLocation:
      return { ...state, tripsLocations: [action.payload, ...state.tripsLocations] };
    case types.placeAddress:
      return {
        ...state,
        address: action.insertAll ? action.payload : [...withRoom(state.address), ...action.payload],
      };
    case types.assetDetails:
      return { ...state, assets: action.payload };
    case types.activeDistance:
      return { ...state, drivingDistance: action.payload };
    case types.showErrorMessage:
      return { ...state, showErrorMessage: action.payload };
    case types.setDataSyncing:
      return { ...state, isDataSyncing: action.payload };
    case types.enableDriverActivitySelection:
      return { ...state, enableDriverActivitySelection: action.payload };
    case auth0ActionTypes.logout:
      return { ...activitiesStartState, lastWorkTime: state.lastWorkTime };
    default:
      return state;
  }
}

/** More than the stops of a month. The address of an older stop is looked up again. */
const mostAddresses = 2000;

/** Removes many addresses at once, since each removal moves all others to other rows of the saved state. */
const withRoom = (addresses: readonly PositionAddress[]) =>
  addresses.length < mostAddresses ? addresses : addresses.slice(mostAddresses / 2);
