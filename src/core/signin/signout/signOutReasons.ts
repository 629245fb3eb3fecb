/** Why a driver is signed out who did not ask for it: names of the session's error, explained on the sign-in page. */
export const signOutReasons = {
  /** The tokens ran out, and the identity provider gave no new ones. */
  notRenewed: 'sign_in_not_renewed',
  /** The backend was needed to complete the sign-in. */
  noAnswer: 'backend_without_answer',
  locationOff: 'location_off',
} as const;

export type SignOutReason = (typeof signOutReasons)[keyof typeof signOutReasons];
