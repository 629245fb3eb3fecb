import type { AppThunk } from '../store/AppStore';
import type { Claims } from './signInTypes';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes } from './state/auth0ActionTypes';
import { authenticationStates } from './state/authenticationStates';
import { updateLoginState } from './state/sessionActions';

/** Not every driver who is back at the sign-in page was signed out. The next one must not get that driver’s vehicle. */
export const endSessionOfAnother =
  ({ sub }: Claims): AppThunk =>
  (dispatch, getState) => {
    const { user } = getState().auth;
    if (!user || user.sub === sub) return;
    dispatch({ type: auth0ActionTypes.logout } satisfies AuthAction);
    dispatch(updateLoginState(authenticationStates.logging_in));
  };
