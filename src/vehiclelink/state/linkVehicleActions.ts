import type { Asset, DriverLinkEvent, SelectedVehicle } from '../vehicleLinkTypes';

/** Other slices also react to some of these. */
export const linkVehicleActionTypes = {
  setVehicleData: 'SET_VEHICLE_DATA',
  setConnectionErrAlert: 'SET_CONNECTION_ERROR_ALERT',
  setLoaderVisible: 'SET_LOADER_VISIBLE',
  setInProgressAlert: 'SET_IN_PROGRESS_ALERT',
  setLastDriverStatus: 'SET_LAST_DRIVER_STATUS',
  setRecentDriverStatus: 'SET_RECENT_DRIVER_STATUS',
} as const;

export const linkVehicleActions = {
  /** '' keeps the vehicle whose link is under way, null removes it too. */
  updateVehicleData: (selectedVehicle: SelectedVehicle = null) => ({
    type: linkVehicleActionTypes.setVehicleData,
    payload: { selectedVehicle },
  }),
  updateConnectionErrAlert: (errorAlertVisible: boolean) => ({
    type: linkVehicleActionTypes.setConnectionErrAlert,
    payload: { errorAlertVisible },
  }),
  updateLoaderState: (loaderVisible: boolean) => ({
    type: linkVehicleActionTypes.setLoaderVisible,
    payload: { loaderVisible },
  }),
  /** The vehicle whose link is under way. */
  setInProgressAlert: (value: { vehicleData?: Asset }) => ({
    type: linkVehicleActionTypes.setInProgressAlert,
    payload: value,
  }),
  setLastDriverStatus: (lastDriverStatus: DriverLinkEvent) => ({
    type: linkVehicleActionTypes.setLastDriverStatus,
    payload: { lastDriverStatus },
  }),
  setRecentDriverStatus: (recentDriverStatus: DriverLinkEvent) => ({
    type: linkVehicleActionTypes.setRecentDriverStatus,
    payload: { recentDriverStatus },
  }),
};
