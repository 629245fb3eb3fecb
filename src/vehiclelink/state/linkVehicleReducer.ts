import type { UnknownAction } from 'redux';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { Asset, DriverLinkEvent, SelectedVehicle } from '../vehicleLinkTypes';
import type { linkVehicleActions } from './linkVehicleActions';
import { linkVehicleActionTypes as types } from './linkVehicleActions';

export interface LinkVehicleState {
  selectedVehicle: SelectedVehicle;
  /** Shows on the selection page that the connection was lost. */
  errorAlertVisible: boolean;
  loaderVisible: boolean;
  /** The vehicle whose link is under way. */
  inProgressAlert: { vehicleData?: Asset };
  /** `lastDriverStatus` is the event that was applied last, `recentDriverStatus` the newest one. Empty without any. */
  lastDriverStatus: DriverLinkEvent;
  recentDriverStatus: DriverLinkEvent;
}

export const linkVehicleStartState: LinkVehicleState = {
  selectedVehicle: '',
  errorAlertVisible: false,
  loaderVisible: false,
  inProgressAlert: { vehicleData: undefined },
  lastDriverStatus: {},
  recentDriverStatus: {},
};

type Payload<Creator extends keyof typeof linkVehicleActions> = ReturnType<
  (typeof linkVehicleActions)[Creator]
>['payload'];

type LinkVehicleAction =
  | { type: typeof auth0ActionTypes.logout }
  | { type: typeof types.setVehicleData; payload: Payload<'updateVehicleData'> }
  | { type: typeof types.setInProgressAlert; payload: Payload<'setInProgressAlert'> }
  | { type: typeof types.setConnectionErrAlert; payload: Payload<'updateConnectionErrAlert'> }
  | { type: typeof types.setLoaderVisible; payload: Payload<'updateLoaderState'> }
  | { type: typeof types.setLastDriverStatus; payload: Payload<'setLastDriverStatus'> }
  | { type: typeof types.setRecentDriverStatus; payload: Payload<'setRecentDriverStatus'> };

export function linkVehicleReducer(
  state: LinkVehicleState | undefined = linkVehicleStartState,
  unknownAction: UnknownAction,
): LinkVehicleState {
  const action = unknownAction as LinkVehicleAction;
  switch (action.type) {
    case auth0ActionTypes.logout:
      return linkVehicleStartState;
    case types.setVehicleData: {
      const { selectedVehicle } = action.payload;
      return selectedVehicle === ''
        ? { ...state, selectedVehicle }
        : { ...state, selectedVehicle, inProgressAlert: linkVehicleStartState.inProgressAlert };
    }
    case types.setInProgressAlert:
      return {
        ...state,
        inProgressAlert: action.payload,
        selectedVehicle: action.payload.vehicleData ? '' : state.selectedVehicle,
      };
    case types.setLoaderVisible:
      // The service times have an action of the same type for their own loader, whose payload is a boolean.
      return action.payload?.loaderVisible === undefined ? state : { ...state, ...action.payload };
    case types.setConnectionErrAlert:
    case types.setLastDriverStatus:
    case types.setRecentDriverStatus:
      return { ...state, ...action.payload };
    default:
      return state;
  }
}
