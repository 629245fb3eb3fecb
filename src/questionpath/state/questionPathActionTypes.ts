/** What can happen to the state of the question paths. */
export const questionPathActionTypes = {
  setDbLoadingState: 'QP_UPDATE_DB_LOADING_STATE',
  clearAllData: 'QP_CLEAR_ALL_DATA',
  setPauseTripAction: 'QP_SET_PAUSE_TRIP_ACTION',
} as const;
