import type { Asset } from '../../vehiclelink/vehicleLinkTypes';
import type { VehicleAccessStatus } from './accessStatuses';
import { automaticAuthenticationTypes as types } from './automaticAuthenticationTypes';

export const automaticAuthenticationActions = {
  /** Whether this driver asks for a vehicle that another one uses. */
  updateIsVehicleUsed: (isVehicleUsed: boolean) => ({
    type: types.updateIsVehicleUsed,
    payload: { isVehicleUsed },
  }),
  /** Without a status it ends the hand-over. */
  updateVehicleAccessStatus: (
    vehicleAccessStatus?: VehicleAccessStatus,
    automaticLinkVehicleData?: Asset,
  ) => ({
    type: types.updateVehicleAccessStatus,
    payload: { vehicleAccessStatus, automaticLinkVehicleData },
  }),
};
