import type { UnknownAction } from 'redux';

export interface LinkVehicleState {
  inProgressAlert: { vehicleData: unknown };
}

export const linkVehicleStartState: LinkVehicleState = { inProgressAlert: { vehicleData: undefined } };

export function linkVehicleReducer(
  state: LinkVehicleState | undefined = linkVehicleStartState,
  _action: UnknownAction,
): LinkVehicleState {
  return state;
}
