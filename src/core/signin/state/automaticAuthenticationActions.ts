import type { Asset } from '@/core/vehiclelink/vehicleLinkTypes';
import type { VehicleAccessStatus } from './authStates';

export const automaticAuthenticationTypes = {
  updateIsVehicleUsed: 'SET_IS_VEHICLE_USED',
  updateVehicleAccessStatus: 'SET_VEHICLE_ACCESS_STATUS',
} as const;

export const automaticAuthenticationActions = {
  /** Whether this driver asks for a vehicle that another one uses. */
  updateIsVehicleUsed: (isVehicleUsed: boolean) => ({
    type: automaticAuthenticationTypes.updateIsVehicleUsed,
    payload: { isVehicleUsed },
  }),
  /** Without a status it ends the hand-over. */
  updateVehicleAccessStatus: (
    vehicleAccessStatus?: VehicleAccessStatus,
    automaticLinkVehicleData?: Asset,
  ) => ({
    type: automaticAuthenticationTypes.updateVehicleAccessStatus,
    payload: { vehicleAccessStatus, automaticLinkVehicleData },
  }),
};
