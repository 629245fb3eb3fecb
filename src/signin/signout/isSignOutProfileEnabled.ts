import { store } from '@/core/store/store';
import { ProfileActions } from '../state/profileActions';

/**
 * Closes the profile card if it is open, whatever the name says: the card goes as soon as the driver does anything
 * else.
 */
export function isSignOutProfileEnabled(): void {
  if (store.getState().profile.showProfileCard) store.dispatch(ProfileActions.setSignOutCardViewState(false));
}
