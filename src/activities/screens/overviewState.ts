import { trackingConstants } from '@/core/constants/trackingConstants';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { ProfileActions } from '@/signin/state/profileActions';

/** The card over the page goes as soon as the driver does anything else. */
export const closeProfileCard = (): AppThunk => (dispatch, getState) => {
  if (getState().profile.showProfileCard) dispatch(ProfileActions.setSignOutCardViewState(false));
};

export const isDriving = ({ driveState }: RootState) => driveState.state === trackingConstants.DRIVING;

/** Whether an activity waits for the rest of its answers. */
export function isWorkflowUnderWay({ questionPath }: RootState): boolean {
  const { currentAction, currentQuestion, feedbacks } = questionPath.activities;
  return Boolean(currentAction && (currentQuestion || feedbacks.length > 0));
}
