/** How far the hand-over of a vehicle is, for the driver who asked for it. */
export const AutomaticSiginConstants = {
  AccessRequested: 'ACCESS_REQUESTED',
  Approved: 'APPROVED',
  Denied: 'DENIED',
} as const;

/** The same for the driver who uses the vehicle. */
export const AutomaticSignoutConstants = {
  AccessRequested: 'ACCESS_REQUESTED',
  ApprovalByCurrentDriver: 'APPROVAL_BY_CURRENT_DRIVER',
  ApprovalAfterTimeout: 'APPROVED_AFTER_TIMEOUT',
  ForceLogout: 'FORCE_LOGOUT',
} as const;

export type VehicleAccessStatus =
  | (typeof AutomaticSiginConstants)[keyof typeof AutomaticSiginConstants]
  | (typeof AutomaticSignoutConstants)[keyof typeof AutomaticSignoutConstants];
