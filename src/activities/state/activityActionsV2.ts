import type {
  ActivityTrip,
  CustomRange,
  PositionAddress,
  TripActivity,
  TripAsset,
  TripLocation,
} from '../history/ActivityTrip';

/** Action types of the fleet platform's activity history. */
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
  noteWorkTime: 'NOTE_WORK_TIME',
} as const;

export const activityActionsV2 = {
  setActivityHistory: (trips: ActivityTrip[]) => ({
    type: activityActionTypesV2.setActivityHistory,
    payload: trips,
  }),
  /** Notes when the driver has taken his last step: in milliseconds since 1970. */
  noteWorkTime: (time: number) => ({ type: activityActionTypesV2.noteWorkTime, payload: time }),
  /** Chooses the activity of the detail sheet, and opens or closes the sheet. */
  setActivityDetails: (activity: Partial<TripActivity>, isOpen: boolean) => ({
    type: activityActionTypesV2.setActivityDetails,
    payload: activity,
    activityState: isOpen,
  }),
  setActivityLoader: (flag: boolean) => ({ type: activityActionTypesV2.setShowLoader, payload: flag }),
  showSnackBar: (flag: boolean) => ({ type: activityActionTypesV2.showSnackbar, payload: flag }),
  /** `activityFilterChoices` has the choices. */
  setActivityFilterIndex: (index: number) => ({
    type: activityActionTypesV2.setActivityFilterIndex,
    payload: index,
  }),
  setActivityFilterCustomRange: (range: CustomRange | null) => ({
    type: activityActionTypesV2.setActivityFilterCustomRange,
    payload: range,
  }),
  setLastLocations: (locations: TripLocation[]) => ({
    type: activityActionTypesV2.setLastLocations,
    payload: locations,
  }),
  insertNewLocation: (location: TripLocation) => ({
    type: activityActionTypesV2.insertNewLocation,
    payload: location,
  }),
  /** Adds to the known addresses, or replaces them with `insertAll`. */
  setLocationAddress: (addresses: PositionAddress[], insertAll = false) => ({
    type: activityActionTypesV2.placeAddress,
    payload: addresses,
    insertAll,
  }),
  setAssetData: (assets: TripAsset[]) => ({ type: activityActionTypesV2.assetDetails, payload: assets }),
  setDrivingDistance: (text: string) => ({ type: activityActionTypesV2.activeDistance, payload: text }),
  /** Shows or hides the error that the history could not be loaded. */
  setErrorMessage: (flag: boolean) => ({ type: activityActionTypesV2.showErrorMessage, payload: flag }),
  /** Whether the history is being fetched again until it has the newest trip of the selected vehicle. */
  setDataSyncing: (flag: boolean) => ({ type: activityActionTypesV2.setDataSyncing, payload: flag }),
  /** Whether the driver may choose activities. */
  enableDriverActivitySelection: (flag: boolean) => ({
    type: activityActionTypesV2.enableDriverActivitySelection,
    payload: flag,
  }),
};
