export const activityLoadingStates = {
  /** The database is not open yet. */
  init: 'init',
  /** A new instruction set is being stored, and the activities of the old one are about to go. */
  cleanup: 'cleanup',
  /** The database is open, and no list is loaded. */
  ready: 'ready',
  loading: 'loading',
  successful: 'successful',
  failed: 'failed',
} as const;

export type ActivityLoadingState = (typeof activityLoadingStates)[keyof typeof activityLoadingStates];
