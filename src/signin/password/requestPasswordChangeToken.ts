import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { type HttpResponse, httpStatusCodes } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import type { PasswordRealmRequest } from '../provider/createAuth0Client';
import { askProvider } from '../provider/providerRequests';
import type { UserManagementConfig } from '../signInTypes';
import { type AuthAction, auth0ActionTypes } from '../state/authActions';
import { authenticationStates } from '../state/authStates';

export interface TokenRequestResult {
  isGranted: boolean;
  /** Absent when no answer came. */
  response?: HttpResponse;
}

/** Fetches the token without which the user store refuses a new password, and keeps it in the session. */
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
    dispatch({
      type: auth0ActionTypes.userManagementAuthToken,
      authToken: token,
      payload: request.password,
    } satisfies AuthAction);
    return { isGranted: true, response };
  };

/** Asks for the token that a change of the password needs. Resolves with nothing when no answer came. */
export async function getTokenForChangePasswordAuth(
  { domain, audience, clientId, client_secret, grant_type }: UserManagementConfig,
  { username, password, realm }: PasswordRealmRequest,
): Promise<HttpResponse | undefined> {
  const request = { username, password, realm, audience, client_id: clientId, client_secret, grant_type };
  try {
    return await askProvider(domain, driverBFFRoutes.auth0, request);
  } catch (failure) {
    logger.info(LogFeatures.CHANGEPASSWORD, 'exception | ', String(failure));
    return undefined;
  }
}
