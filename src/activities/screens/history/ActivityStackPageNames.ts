/** The routes of a fleet driver's activities. */
export const ActivityStackPageNames = {
  ActivityHistory: 'ActivityHistory',
  ActivityMapPage: 'ActivityMapPage',
  ActivitySelection: 'ActivitySelection',
} as const;
