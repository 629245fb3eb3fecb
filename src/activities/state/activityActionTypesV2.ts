/** What can happen to the activity history of the fleet platform. */
export const activityActionTypesV2 = {
  setActivityHistory: 'SET_ACTIVITY_HISTORY',
  setActivityList: 'SET_ACTIVITY_LIST',
  setActivityDetails: 'SET_ACTIVITY_DETAILS',
  setShowLoader: 'SET_SHOW_LOADER',
  showSnackbar: 'SHOW_SNACKBAR',
  setActivityFilterIndex: 'SET_ACTIVITY_FILTER_INDEX',
  setActivityFilterCustomRange: 'SET_ACTIVITY_FILTER_CUSTOM_RANGE',
  setLastLocations: 'SET_LAST_LOCATIONS_DATA',
  insertNewLocation: 'INSERT_NEW_LOCATION',
  activeTripStatus: 'ACTIVE_TRIP_STATUS',
  placeAddress: 'PLACE_ADDRESS',
  assetDetails: 'ACTIVITY_ASSETS',
  activeDistance: 'ACTIVE_DRIVING_DISTANCE',
  showErrorMessage: 'SHOW_ERROR_MESSAGE',
  setDataSyncing: 'SET_DATA_SYNCING',
  enableDriverActivitySelection: 'SET_ENABLE_DRIVER_ACTIVITY_SELECTION',
} as const;
