/** Why a driver is signed out who did not ask for it: names of the session's error, explained on the sign-in page. */
export const signOutReasons = {
  /** The tokens ran out, and the identity provider gave no new ones. */
  notRenewed: 'sign_in_not_renewed',
  /** The backend was needed to complete the sign-in. */
  noAnswer: 'backend_without_answer',
  locationOff: 'location_off',
} as const;

export type SignOutReason = (typeof signOutReasons)[keyof typeof signOutReasons];

export const authenticationStates = {
  logged_out: 'logged_out',
  logging_in: 'logging_in',
  log_in_failed: 'log_in_failed',
  log_in_success: 'log_in_success',
  refresh_tokens_failed: 'refresh_tokens_failed',
  begin_logout: 'begin_logout',
  force_logout: 'force_logout',
} as const;

/** How the session stands to a vehicle of the older platform. */
export const vehicleLinkStates = {
  not_linked: 'not_linked',
  linking: 'linking',
  linked: 'linked',
  /** The end-of-shift questions run; the main screen stays until they are answered. */
  unlinking: 'unlinking',
  linkingError: 'linkingError',
} as const;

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
