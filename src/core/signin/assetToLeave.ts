import type { LinkVehicleState } from '../vehiclelink/state/linkVehicleReducer';

/** The vehicle of the fleet platform that a sign-out gives back: the driver's, or the one that was asked for. */
export function assetToLeave({ selectedVehicle, inProgressAlert }: LinkVehicleState): string | undefined {
  return (selectedVehicle || inProgressAlert.vehicleData)?.assetId;
}
