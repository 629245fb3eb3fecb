import { bffConnectionStates } from '../bff/bffConnectionStates';
import type { AppThunk } from '../store/AppStore';
import { assetToLeave } from './assetToLeave';
import { beginLogout } from './beginLogout';
import { logout } from './logout';
import { authenticationStates } from './state/authenticationStates';
import { ProfileActions } from './state/profileActions';

/** Signs out although not everything is sent. What waits stays in the queue, and so does the unlink of the vehicle. */
export const signOutByForce = (): AppThunk => (dispatch, getState) => {
  bffConnectionStates.isSendingQueueRequestOnLogout = false;
  const { auth, linkVehicleReducer } = getState();
  const keepPending = !!assetToLeave(linkVehicleReducer);
  const isBegun = auth.loggedInState === authenticationStates.begin_logout;
  const signOut = isBegun ? logout : beginLogout;
  void dispatch(signOut(undefined, keepPending));
  dispatch(ProfileActions.resetSignoutStates());
};
