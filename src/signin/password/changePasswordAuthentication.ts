import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { HttpClient } from '@/core/bff/HttpClient';
import { httpStatusCodes } from '@/core/bff/HttpResponse';
import { passwordConstants } from '@/core/constants/passwordConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { i18n } from '@/core/startup/i18n';
import type { AppThunk } from '@/core/store/storeTypes';
import { isDovraOnlyDriver } from '../driverAccess';
import type { AuthState } from '../signInTypes';
import { auth0Realms } from '../signInTypes';
import { signOutBecause } from '../signout/signOutBecause';
import {
  changePasswordAuthFailureState,
  showLoaderForChangePassword,
  updateChangePasswordState,
} from '../state/authActions';
import { signOutReasons } from '../state/authStates';
import { storeText } from '../storeText';
import { validateUserEnvironments } from '../validateUserEnvironments';
import { mayKeepPassword } from './mayKeepPassword';

const { resetPasswordKey, resetPasswordTrue, resetPasswordFalse, contentType, Bearer, include } =
  passwordConstants;
const client = new HttpClient();
const answerLimit = 30_000;

const notSaved = () =>
  i18n.t('password.notSaved', 'Your new password is not saved. Check your connection, then try again.');

/** Resolves with whether the new password was accepted. */
export const changePasswordAuthentication =
  (newPassword: string): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { auth, config } = getState();
    try {
      const { address, body } = changeRequest(auth, newPassword, config.environment?.name);
      const { statusCode, json } = await client.put(address, {
        headers: {
          Accept: contentType,
          'Content-Type': contentType,
          Authorization: Bearer + auth.userManagementAuthToken,
        },
        credentials: include,
        body: JSON.stringify(body),
        timeLimit: answerLimit,
      });
      if (statusCode !== httpStatusCodes.success) {
        await storeText(resetPasswordKey, resetPasswordFalse);
        const { message } = (json ?? {}) as { message?: string };
        dispatch(changePasswordAuthFailureState(message || notSaved()));
        // The token has run out. A driver who may not work without a new password gets another only by signing in
        // again.
        if (statusCode === httpStatusCodes.unAuthorized && !mayKeepPassword(getState())) {
          await dispatch(signOutBecause(signOutReasons.notRenewed, false));
        }
        return false;
      }
      dispatch(settingActions.setSnackBarWithMessage('Password changed.'));
      dispatch(updateChangePasswordState(resetPasswordTrue));
      void storeText(resetPasswordKey, resetPasswordTrue);
      if (!auth.selectedAppVersion && auth.user) await dispatch(validateUserEnvironments(auth.user));
      return true;
    } catch (failure) {
      logger.info(LogFeatures.CHANGEPASSWORD, ' api | exception ', String(failure));
      dispatch(changePasswordAuthFailureState(notSaved()));
      return false;
    } finally {
      dispatch(showLoaderForChangePassword(false));
    }
  };

/**
 * The request for the right user store: only drivers whom the fleet platform does not know have their account in the
 * older one.
 */
function changeRequest(
  { auth0ConfigChangePassword, user, ident = '' }: AuthState,
  password: string,
  environmentName = '',
): { address: string; body: object } {
  const [olderStore, fleetStore] = auth0ConfigChangePassword ?? [];
  if (!olderStore || !fleetStore) throw new Error('No user store is set up');
  if (!isDovraOnlyDriver(user)) {
    return {
      address: fleetStore.userManagementDomain + driverBFFRoutes.changePassword(ident),
      body: { password, connection: auth0Realms.UMQuillon },
    };
  }
  const emailAddress = user?.email ?? '';
  return {
    // Unescaped, these characters would end the path, and the password would go to another address.
    address: `${olderStore.userManagementDomain}${emailAddress.replace(/[%/?#]/g, encodeURIComponent)}/`,
    body: {
      password,
      emailAddress,
      active: 'true',
      ...(environmentName.includes('Production') && { connection: auth0Realms.MyMorvestaUserSyncProdB }),
    },
  };
}
