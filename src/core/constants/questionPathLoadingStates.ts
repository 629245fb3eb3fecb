/** How far the instruction set is (the first six) and how far the question path of an action is. */
export enum questionPathLoadingStates {
  init = 'init',
  waitingForVehicleLinking = 'waitingForVehicleLinking',
  loading = 'loading',
  loadingFailed = 'loadingFailed',
  /** After a restart: the actions are there, their texts not yet. */
  loadingTexts = 'loadingTexts',
  actionsReady = 'actionsReady',
  qpLoading = 'qpLoading',
  qpReady = 'qpReady',
  qpFinished = 'qpFinished',
  qpNotFound = 'qpNotFound',
}
