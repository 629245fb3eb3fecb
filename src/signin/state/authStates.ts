/** Why a driver is signed out without having asked for it. The sign-in page explains these names of errors. */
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

/** The state of the link with a vehicle of the older platform. */
export const vehicleLinkStates = {
  not_linked: 'not_linked',
  linking: 'linking',
  linked: 'linked',
  /**
   * The driver has asked to sign out, with a vehicle or without one. The main screen stays while he answers the
   * questions at the end of his shift. Only the end of the session ends this state, which outlasts a restart of the
   * app.
   */
  unlinking: 'unlinking',
  linkingError: 'linkingError',
} as const;
