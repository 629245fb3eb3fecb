import type { AppThunk } from '@/core/store/storeTypes';
import { currentSession } from '../currentSession';
import { updateLoginState } from '../state/authActions';
import type { SignOutReason } from '../state/authStates';
import { authenticationStates } from '../state/authStates';
import { endShift } from './endShift';
import { signOutStep } from './LogoutInteractor';
import { logout } from './logout';
import { sendWaitingMessages } from './sendWaitingMessages';

/** Signs the driver out, and leaves word on the sign-in page. */
export const signOutBecause =
  (name: SignOutReason, isForced = true): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const session = currentSession();
    const isShiftOver = await dispatch(endShift(new Date()));
    // What is left in the queue waits until this driver signs in on this device again.
    if (isShiftOver && !isForced) await signOutStep('sending the last registrations', sendWaitingMessages);
    if (session !== currentSession()) return;
    await dispatch(logout(isForced));
    const { logged_out } = authenticationStates;
    if (getState().auth.loggedInState === logged_out) dispatch(updateLoginState(logged_out, { name }));
  };
