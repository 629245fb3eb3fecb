import { ProfileActions } from '../../core/signin/state/profileActions';
import type { AppThunk } from '../../core/store/AppStore';

/** The card over the page goes as soon as the driver does anything else. */
export const closeProfileCard = (): AppThunk => (dispatch, getState) => {
  if (getState().profile.showProfileCard) dispatch(ProfileActions.setSignOutCardViewState(false));
};
