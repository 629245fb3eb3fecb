/** The part of an activity that an update changes. */
export const activityUpdateType = {
  state: 'state',
  comments: 'comments',
  location: 'location',
  address: 'address',
  mileage: 'mileage',
} as const;

/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
export const activityMessageTypes = {
  insertActivity: 'INSERT_ACTIVITY',
  activityHistory: 'ACTIVITY_HISTORY',
  activityUpdate: 'ACTIVITY_UPDATE',
  startActivity: 'START_ACTIVITY',
} as const;
