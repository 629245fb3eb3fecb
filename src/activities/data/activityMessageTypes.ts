/** What of an activity an update changes. */
export const activityUpdateType = {
  state: 'state',
  comments: 'comments',
  location: 'location',
  address: 'address',
  mileage: 'mileage',
} as const;

/** Requests about activities. All but the history wait in the queue when there is no network. */
export const activityMessageTypes = {
  insertActivity: 'INSERT_ACTIVITY',
  activityHistory: 'ACTIVITY_HISTORY',
  activityUpdate: 'ACTIVITY_UPDATE',
  startActivity: 'START_ACTIVITY',
} as const;
