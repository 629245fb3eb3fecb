/** The slices that survive a restart. */
export const savedSlices = [
  'auth',
  'bffReducer',
  'driveState',
  'device',
  'activityReducer',
  'serviceTimesData',
  'pubnub',
  'questionPath',
  'config',
  'planning',
  'messagingReducer',
  'conversations',
  'setting',
  'linkVehicleReducer',
  'company',
  'schedule',
  'activities',
] as const;

export type SavedSlice = (typeof savedSlices)[number];
