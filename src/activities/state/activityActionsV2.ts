import { activityActionTypesV2 as types } from './activityActionTypesV2';

export const activityActionsV2 = {
  setActivityLoader: (flag: boolean) => ({ type: types.setShowLoader, payload: flag }),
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
