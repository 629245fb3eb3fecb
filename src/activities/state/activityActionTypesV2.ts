/** What can happen to the activity history of the fleet platform. */
export const activityActionTypesV2 = {
  setShowLoader: 'SET_SHOW_LOADER',
  showErrorMessage: 'SHOW_ERROR_MESSAGE',
  setDataSyncing: 'SET_DATA_SYNCING',
  enableDriverActivitySelection: 'SET_ENABLE_DRIVER_ACTIVITY_SELECTION',
} as const;
