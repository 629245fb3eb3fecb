import type { Asset } from '@/vehiclelink/vehicleLinkTypes';

/** How far the hand-over of a vehicle is, for the driver who asked for it. */
export const AutomaticSiginConstants = {
  AccessRequested: 'ACCESS_REQUESTED',
  Approved: 'APPROVED',
  Denied: 'DENIED',
} as const;

/** How far the hand-over of a vehicle is, for the driver who uses it. */
export const AutomaticSignoutConstants = {
  AccessRequested: 'ACCESS_REQUESTED',
  ApprovalByCurrentDriver: 'APPROVAL_BY_CURRENT_DRIVER',
  ApprovalAfterTimeout: 'APPROVED_AFTER_TIMEOUT',
  ForceLogout: 'FORCE_LOGOUT',
} as const;

export type VehicleAccessStatus =
  | (typeof AutomaticSiginConstants)[keyof typeof AutomaticSiginConstants]
  | (typeof AutomaticSignoutConstants)[keyof typeof AutomaticSignoutConstants];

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
  /** Sets how far the hand-over is. Without a status it ends. */
  updateVehicleAccessStatus: (
    vehicleAccessStatus?: VehicleAccessStatus,
    automaticLinkVehicleData?: Asset,
  ) => ({
    type: automaticAuthenticationTypes.updateVehicleAccessStatus,
    payload: { vehicleAccessStatus, automaticLinkVehicleData },
  }),
};
