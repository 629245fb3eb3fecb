/** Waits of a sign-out, in milliseconds. */
export const signOutTimes = {
  /** So long the backend may take to let go of the vehicle. */
  unlinkLimit: 20_000,
  /** Between two looks at a queue that somebody else is sending. */
  queueWait: 250,
};
