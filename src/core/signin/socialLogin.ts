import type { AppThunk } from '../store/AppStore';
import { createAuth0Client } from './createAuth0Client';
import { decodeToken } from './decodeToken';
import { describeSignInError } from './describeSignInError';
import { endSessionOfAnother } from './endSessionOfAnother';
import { normalizeCredentials } from './normalizeCredentials';
import type { SocialConnection } from './socialConnections';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes } from './state/auth0ActionTypes';
import { authenticationStates } from './state/authenticationStates';
import { updateLoginState } from './state/sessionActions';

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
    } catch (error) {
      dispatch({
        type: auth0ActionTypes.loginFailed,
        payload: describeSignInError(error),
      } satisfies AuthAction);
    }
  };
