/** What of an activity an update changes. */
export const activityUpdateType = {
  state: 'state',
  comments: 'comments',
  location: 'location',
  address: 'address',
  mileage: 'mileage',
} as const;
