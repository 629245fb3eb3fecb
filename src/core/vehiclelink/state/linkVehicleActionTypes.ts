/** Action types of the vehicle-link slice; other slices hear some of them. */
export const linkVehicleActionTypes = {
  setVehicleData: 'SET_VEHICLE_DATA',
  setConnectionErrAlert: 'SET_CONNECTION_ERROR_ALERT',
  setLoaderVisible: 'SET_LOADER_VISIBLE',
  setInProgressAlert: 'SET_IN_PROGRESS_ALERT',
  setLastDriverStatus: 'SET_LAST_DRIVER_STATUS',
  setRecentDriverStatus: 'SET_RECENT_DRIVER_STATUS',
} as const;
