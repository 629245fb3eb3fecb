import { store } from '@/core/store/store';
import { ProfileActions } from '../state/profileActions';

/** Despite its name, closes the profile card if that is open. Called when the driver does anything else. */
export function isSignOutProfileEnabled(): void {
  if (store.getState().profile.showProfileCard) store.dispatch(ProfileActions.setSignOutCardViewState(false));
}
