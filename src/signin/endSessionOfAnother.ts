import type { AppThunk } from '@/core/store/storeTypes';
import type { Claims } from './signInTypes';
import type { AuthAction } from './state/authActions';
import { auth0ActionTypes, updateLoginState } from './state/authActions';
import { authenticationStates } from './state/authStates';

/** Not every driver who is back at the sign-in page was signed out. The next one must not get that driver’s vehicle. */
export const endSessionOfAnother =
  ({ sub }: Claims): AppThunk =>
  (dispatch, getState) => {
    const { user } = getState().auth;
    if (!user || user.sub === sub) return;
    dispatch({ type: auth0ActionTypes.logout } satisfies AuthAction);
    dispatch(updateLoginState(authenticationStates.logging_in));
  };
