import type { AppThunk } from '@/core/store/storeTypes';
import { currentSession } from '../currentSession';
import { updateLoginState } from '../state/authActions';
import type { SignOutReason } from '../state/authStates';
import { authenticationStates } from '../state/authStates';
import { endShift } from './endShift';
import { logout } from './logout';

/** The session that is being ended. The sending of the last registrations can take a while. */
let underWay: { session: number; end: Promise<void> } | undefined;

export const isBeingSignedOut = (): boolean => underWay?.session === currentSession();

/**
 * Signs the driver out. The sign-in page explains why, with `name` or by what it knows already. When several reasons
 * come up at once the first one counts: the shift must not be ended twice.
 */
export const signOutBecause =
  (name?: SignOutReason, isForced = true): AppThunk<Promise<void>> =>
  (dispatch) => {
    const session = currentSession();
    if (underWay?.session === session) return underWay.end;
    const end = dispatch(endShiftAndSession(name, isForced)).finally(() => {
      if (underWay?.end === end) underWay = undefined;
    });
    underWay = { session, end };
    return end;
  };

function endShiftAndSession(name: SignOutReason | undefined, isForced: boolean): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const session = currentSession();
    await dispatch(endShift());
    if (session !== currentSession()) return;
    await dispatch(logout(isForced));
    const { logged_out } = authenticationStates;
    if (name && getState().auth.loggedInState === logged_out)
      dispatch(updateLoginState(logged_out, { name }));
  };
}
