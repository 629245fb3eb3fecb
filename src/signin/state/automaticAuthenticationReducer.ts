import type { UnknownAction } from 'redux';
import type { Asset } from '@/vehiclelink/vehicleLinkTypes';
import type { automaticAuthenticationActions, VehicleAccessStatus } from './automaticAuthenticationActions';
import { automaticAuthenticationTypes as types } from './automaticAuthenticationActions';

/** The hand-over of a vehicle from the driver who uses it to the one who asks for it. */
export interface AutomaticAuthenticationState {
  /** True for the driver who asks for the vehicle. */
  isVehicleUsed: boolean;
  /** Empty or unset while no hand-over runs. */
  vehicleAccessStatus?: VehicleAccessStatus | '';
  /** The vehicle to link when the time is up. */
  automaticLinkVehicleData?: Asset;
}

export const automaticAuthenticationStartState: AutomaticAuthenticationState = {
  isVehicleUsed: false,
  vehicleAccessStatus: '',
};

type Action = ReturnType<
  (typeof automaticAuthenticationActions)[keyof typeof automaticAuthenticationActions]
>;

/** A sign-out changes nothing here: the sign-in page ends the hand-over. */
export function automaticAuthenticationReducer(
  state: AutomaticAuthenticationState | undefined = automaticAuthenticationStartState,
  unknownAction: UnknownAction,
): AutomaticAuthenticationState {
  const action = unknownAction as Action;
  switch (action.type) {
    case types.updateIsVehicleUsed:
    case types.updateVehicleAccessStatus:
      return { ...state, ...action.payload };
    default:
      return state;
  }
}
