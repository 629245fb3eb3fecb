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

/** How far the session is with a vehicle of the older platform. */
export const vehicleLinkStates = {
  not_linked: 'not_linked',
  linking: 'linking',
  linked: 'linked',
  /**
   * The driver has asked to sign out, with a vehicle or without one. The main screen stays while he answers for the end of
   * his shift. After that nothing but the end of the session takes him out of this state, also when the app is closed.
   */
  unlinking: 'unlinking',
  linkingError: 'linkingError',
} as const;
