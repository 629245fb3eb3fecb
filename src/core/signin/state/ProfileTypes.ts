export const ProfileTypes = {
  setSignOutCardViewState: 'SHOW_SIGNOUT_CARD',
  showQueueRequestDialog: 'SENDING_QUEUE_REQUEST',
  updateRequestCount: 'UPDATE_SENDING_QUEUE_REQUEST_COUNT',
  updateQueueProgress: 'UPDATE_PROGRESS_COUNT',
  resetSignoutStates: 'RESET_STATE_PROPERTY',
  onTryAgain: 'ON_TRY_AGAIN_SELECT',
} as const;
