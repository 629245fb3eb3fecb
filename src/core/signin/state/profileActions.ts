import { ProfileTypes } from './ProfileTypes';

export const ProfileActions = {
  /** The number of batches that go out before a sign-out. */
  updateRequestCount: (count: number) => ({
    type: ProfileTypes.updateRequestCount,
    totalQueueLength: count,
  }),
  /** One batch was answered, or failed. */
  updateQueueProgress: (isFailed = false) => ({ type: ProfileTypes.updateQueueProgress, isFailed }),
};
