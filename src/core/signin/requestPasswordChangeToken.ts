import type { HttpResponse } from '../bff/HttpResponse';
import { httpStatusCodes } from '../bff/httpConstants';
import { settingActions } from '../device/state/settingActions';
import type { AppThunk } from '../store/AppStore';
import type { PasswordRealmRequest } from './createAuth0Client';
import { getTokenForChangePasswordAuth } from './getTokenForChangePasswordAuth';
import type { UserManagementConfig } from './signInTypes';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes } from './state/auth0ActionTypes';
import { authenticationStates } from './state/authenticationStates';

export interface TokenRequestResult {
  isGranted: boolean;
  /** Absent when none came. */
  response?: HttpResponse;
}

/** Makes the session ready for a new password: without this token the user store refuses every change. */
export const requestPasswordChangeToken =
  (
    config: UserManagementConfig | undefined,
    request: PasswordRealmRequest,
  ): AppThunk<Promise<TokenRequestResult>> =>
  async (dispatch, getState) => {
    const response = config && (await getTokenForChangePasswordAuth(config, request));
    const { access_token: token } = (response?.json ?? {}) as { access_token?: string };
    const hasLeft = getState().auth.loggedInState === authenticationStates.logged_out;
    if (response?.statusCode !== httpStatusCodes.success || !token || hasLeft) {
      return { isGranted: false, response };
    }
    dispatch(settingActions.setSnackBarWithMessage('Password changed.'));
    dispatch({
      type: auth0ActionTypes.userManagementAuthToken,
      authToken: token,
      payload: request.password,
    } satisfies AuthAction);
    return { isGranted: true, response };
  };
