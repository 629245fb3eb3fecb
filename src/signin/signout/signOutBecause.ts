import type { AppThunk } from '@/core/store/storeTypes';
import { updateLoginState } from '../state/authActions';
import type { SignOutReason } from '../state/authStates';
import { authenticationStates } from '../state/authStates';
import { endShift } from './endShift';
import { logout } from './logout';

/** Signs the driver out, and leaves word on the sign-in page. What waits in the queue stays there. */
export const signOutBecause =
  (name: SignOutReason, isForced = true): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(endShift(new Date()));
    await dispatch(logout(isForced));
    const { logged_out } = authenticationStates;
    if (getState().auth.loggedInState === logged_out) dispatch(updateLoginState(logged_out, { name }));
  };
