import type { Asset, DriverLinkEvent, SelectedVehicle } from '../vehicleLinkTypes';
import { linkVehicleActionTypes as types } from './linkVehicleActionTypes';

export const linkVehicleActions = {
  /** '' keeps the vehicle that is being asked for, null lets go of it too. */
  updateVehicleData: (selectedVehicle: SelectedVehicle = null) => ({
    type: types.setVehicleData,
    payload: { selectedVehicle },
  }),
  updateConnectionErrAlert: (errorAlertVisible: boolean) => ({
    type: types.setConnectionErrAlert,
    payload: { errorAlertVisible },
  }),
  updateLoaderState: (loaderVisible: boolean) => ({
    type: types.setLoaderVisible,
    payload: { loaderVisible },
  }),
  /** The vehicle whose link is under way. */
  setInProgressAlert: (value: { vehicleData?: Asset }) => ({
    type: types.setInProgressAlert,
    payload: value,
  }),
  setLastDriverStatus: (lastDriverStatus: DriverLinkEvent) => ({
    type: types.setLastDriverStatus,
    payload: { lastDriverStatus },
  }),
  setRecentDriverStatus: (recentDriverStatus: DriverLinkEvent) => ({
    type: types.setRecentDriverStatus,
    payload: { recentDriverStatus },
  }),
};
