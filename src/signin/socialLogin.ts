import type { AppThunk } from '@/core/store/storeTypes';
import { endSessionOfAnother } from './endSessionOfAnother';
import { normalizeCredentials } from './normalizeCredentials';
import { noteSignInTime } from './noteSignInTime';
import { createAuth0Client } from './provider/createAuth0Client';
import { describeSignInError } from './provider/providerRequests';
import { decodeToken } from './provider/tokenAnswer';
import type { SocialConnection } from './signInTypes';
import type { AuthAction } from './state/authActions';
import { auth0ActionTypes, updateLoginState } from './state/authActions';
import { authenticationStates } from './state/authStates';

/** Signs in through the page of another account, in the system's browser. */
export const socialLogin =
  (connection: SocialConnection): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { auth0Config } = getState().auth;
    dispatch(updateLoginState(authenticationStates.logging_in));
    try {
      if (!auth0Config) throw new Error('No environment is chosen');
      const { audience, scope } = auth0Config;
      const credentials = await createAuth0Client(auth0Config).authorize({ connection, audience, scope });
      dispatch(endSessionOfAnother(decodeToken(credentials.idToken)));
      dispatch({
        type: auth0ActionTypes.setTokens,
        payload: normalizeCredentials(credentials, true),
      } satisfies AuthAction);
      await dispatch(noteSignInTime);
    } catch (error) {
      dispatch({
        type: auth0ActionTypes.loginFailed,
        payload: describeSignInError(error),
      } satisfies AuthAction);
    }
  };
