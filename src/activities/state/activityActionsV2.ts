import type {
  ActivityTrip,
  CustomRange,
  PositionAddress,
  TripActivity,
  TripAsset,
  TripLocation,
} from '../history/ActivityTrip';
import { activityActionTypesV2 as types } from './activityActionTypesV2';

export const activityActionsV2 = {
  setActivityHistory: (trips: ActivityTrip[]) => ({ type: types.setActivityHistory, payload: trips }),
  /** Chooses the activity of the detail sheet, and opens or closes the sheet. */
  setActivityDetails: (activity: Partial<TripActivity>, isOpen: boolean) => ({
    type: types.setActivityDetails,
    payload: activity,
    activityState: isOpen,
  }),
  setActivityLoader: (flag: boolean) => ({ type: types.setShowLoader, payload: flag }),
  showSnackBar: (flag: boolean) => ({ type: types.showSnackbar, payload: flag }),
  /** `activityFilterChoices` has the choices. */
  setActivityFilterIndex: (index: number) => ({ type: types.setActivityFilterIndex, payload: index }),
  setActivityFilterCustomRange: (range: CustomRange | null) => ({
    type: types.setActivityFilterCustomRange,
    payload: range,
  }),
  setLastLocations: (locations: TripLocation[]) => ({ type: types.setLastLocations, payload: locations }),
  insertNewLocation: (location: TripLocation) => ({ type: types.insertNewLocation, payload: location }),
  /** Adds to the known addresses, or takes their place. */
  setLocationAddress: (addresses: PositionAddress[], insertAll = false) => ({
    type: types.placeAddress,
    payload: addresses,
    insertAll,
  }),
  setAssetData: (assets: TripAsset[]) => ({ type: types.assetDetails, payload: assets }),
  setDrivingDistance: (text: string) => ({ type: types.activeDistance, payload: text }),
  /** The history could not be loaded. */
  setErrorMessage: (flag: boolean) => ({ type: types.showErrorMessage, payload: flag }),
  /** The history is fetched again until the backend has the newest trip of the selected vehicle. */
  setDataSyncing: (flag: boolean) => ({ type: types.setDataSyncing, payload: flag }),
  /** The driver may choose activities. */
  enableDriverActivitySelection: (flag: boolean) => ({
    type: types.enableDriverActivitySelection,
    payload: flag,
  }),
};
