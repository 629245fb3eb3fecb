export const ProfileTypes = {
  setSignOutCardViewState: 'SHOW_SIGNOUT_CARD',
  showQueueRequestDialog: 'SENDING_QUEUE_REQUEST',
  updateRequestCount: 'UPDATE_SENDING_QUEUE_REQUEST_COUNT',
  updateQueueProgress: 'UPDATE_PROGRESS_COUNT',
  resetSignoutStates: 'RESET_STATE_PROPERTY',
  onTryAgain: 'ON_TRY_AGAIN_SELECT',
} as const;

export const ProfileActions = {
  /** Opens or closes the card with the sign-out button. */
  setSignOutCardViewState: (flag: boolean) => ({ type: ProfileTypes.setSignOutCardViewState, payload: flag }),
  /** Opens or closes the dialog that sends the queue and signs out. */
  showQueueRequestDialog: (flag: boolean) => ({ type: ProfileTypes.showQueueRequestDialog, payload: flag }),
  /** The number of batches that go out before a sign-out. */
  updateRequestCount: (count: number) => ({
    type: ProfileTypes.updateRequestCount,
    totalQueueLength: count,
  }),
  /** One batch was answered, or failed. */
  updateQueueProgress: (isFailed = false) => ({ type: ProfileTypes.updateQueueProgress, isFailed }),
  resetSignoutStates: () => ({ type: ProfileTypes.resetSignoutStates }),
  onTryAgain: () => ({ type: ProfileTypes.onTryAgain }),
};
