import { store } from '@/core/store/store';
import { ProfileActions } from '../state/profileActions';

/** Closes the profile card if it is open: it goes as soon as the driver does anything else. */
export function isSignOutProfileEnabled(): void {
  if (store.getState().profile.showProfileCard) store.dispatch(ProfileActions.setSignOutCardViewState(false));
}
