import { passwordConstants } from '@/core/constants/passwordConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { currentSession } from '../currentSession';
import { normalizeCredentials } from '../normalizeCredentials';
import { createAuth0Client, type PasswordRealmRequest } from '../provider/createAuth0Client';
import { describeSignInError } from '../provider/providerRequests';
import type { Credentials } from '../signInTypes';
import { auth0Realms } from '../signInTypes';
import { updateChangePasswordState } from '../state/authActions';
import { storeText } from '../storeText';
import { requestPasswordChangeToken } from './requestPasswordChangeToken';

const { resetPasswordKey, resetPasswordTrue, resetPasswordFalse } = passwordConstants;

/** Checks the present password; when it is right, the page for the new one opens. */
export const validatePassword =
  (password: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { auth0Config, auth0ConfigChangePassword, user } = getState().auth;
    if (!auth0Config) return void dispatch(settingActions.validatePassword('noAnswer'));
    const session = currentSession();
    let request: PasswordRealmRequest;
    let credentials: Credentials;
    try {
      const { audience, scope } = auth0Config;
      request = { username: user?.email ?? '', password, realm: auth0Realms.UMQuillon, audience, scope };
      credentials = await createAuth0Client(auth0Config).passwordRealm(request);
    } catch (error) {
      const failure = describeSignInError(error);
      logger.info(LogFeatures.CHANGEPASSWORD, 'auth0Actions | validatePassword | error: ', failure);
      dispatch(settingActions.validatePassword(failure.status === undefined ? 'noAnswer' : 'fail'));
      return;
    }
    if (session !== currentSession()) return;
    normalizeCredentials(credentials, false);
    // Without this token every change would be refused, so the page opens only with it. A failure does not end the
    // session.
    const { isGranted, response } = await dispatch(
      requestPasswordChangeToken(auth0ConfigChangePassword?.[1], request),
    );
    if (!response) {
      logger.error(LogFeatures.CHANGEPASSWORD, 'auth0Actions | Validate Password : ', 'no answer');
    }
    if (session !== currentSession()) return;
    dispatch(settingActions.validatePassword(isGranted ? 'success' : 'noAnswer'));
    if (isGranted) dispatch(updateChangePasswordState(resetPasswordFalse));
  };

/** Leaves the page for a new password. The stored flag is reset, or the page would come back at the next start. */
export const keepPassword = (): AppThunk<Promise<void>> => async (dispatch) => {
  dispatch(updateChangePasswordState(resetPasswordTrue));
  await storeText(resetPasswordKey, resetPasswordTrue);
};
