import { ProfileTypes } from './ProfileTypes';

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
