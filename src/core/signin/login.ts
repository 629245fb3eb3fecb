import { configActions } from '../configuration/state/configActions';
import { appConstants } from '../constants/appConstants';
import { passwordConstants } from '../constants/passwordConstants';
import { userTokenClaims } from '../constants/userTokenClaims';
import { featureDuties } from '../featureDuties';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import type { AppDispatch, AppThunk } from '../store/AppStore';
import { getCurrentUTCTime } from '../utils/dateTimeUtils';
import { isJson } from '../utils/valueChecks';
import { linkVehicleActions } from '../vehiclelink/state/linkVehicleActions';
import { type Auth0Realm, auth0Realms } from './auth0Realms';
import { createAuth0Client, type PasswordRealmRequest } from './createAuth0Client';
import { decodeToken } from './decodeToken';
import { describeSignInError } from './describeSignInError';
import {
  featuresOf,
  hasActivitySelectionFromActivityModuleAccess,
  hasEcoReportingAccess,
  hasFeature,
  isAppAccessRefused,
  isDovraOnlyDriver,
  organisationOf,
} from './driverAccess';
import { endSessionOfAnother } from './endSessionOfAnother';
import { normalizeCredentials } from './normalizeCredentials';
import { clearRefreshToken } from './refreshToken';
import { requestPasswordChangeToken } from './requestPasswordChangeToken';
import type { Claims, Credentials, SignInError } from './signInTypes';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes as types } from './state/auth0ActionTypes';
import { authenticationStates } from './state/authenticationStates';
import { companyActions } from './state/companyActions';
import { updateLoginState } from './state/sessionActions';
import { storeText } from './storeText';
import { refusalOf } from './tokenAnswer';
import { updateSelectedAppVersion } from './updateSelectedAppVersion';
import { validateUserEnvironments } from './validateUserEnvironments';

const { noDriverAppAccess } = appConstants.auth0Errors;
const { versions } = appConstants;

/**
 * Signs the driver in. An account is looked for on the fleet platform first, and when that fails once more on the
 * older one. The outcome is in the session slice.
 */
export const login =
  (userName: string, password: string, realm: Auth0Realm = auth0Realms.UMQuillon): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { auth, config } = getState();
    const previousError = auth.error.name;
    const isFirstAttempt = realm === auth0Realms.UMQuillon;
    const tryOlderPlatform = () =>
      dispatch(login(userName, password, olderPlatformRealm(config.environment?.name)));
    /** That the driver may not use the app explains more than a refusal of the attempt after it. */
    const fail = (error: SignInError) =>
      dispatch(
        previousError === noDriverAppAccess
          ? updateLoginState(authenticationStates.log_in_failed)
          : ({ type: types.loginFailed, payload: error } satisfies AuthAction),
      );

    const { auth0Config, auth0ConfigChangePassword: userStores } = auth;
    if (!auth0Config) {
      logger.warn(LogFeatures.LOGIN, 'Auth0Actions | login | no environment is chosen');
      fail({ name: 'no_environment', message: 'No environment is chosen' });
      return;
    }
    const request: PasswordRealmRequest = {
      username: userName,
      password,
      realm,
      audience: auth0Config.audience,
      scope: auth0Config.scope,
    };
    let credentials: Credentials;
    let claims: Claims;
    try {
      dispatch(updateLoginState(authenticationStates.logging_in));
      credentials = await createAuth0Client(auth0Config).passwordRealm(request);
      claims = decodeToken(credentials.idToken);
      if (!isAppAccessRefused(claims)) {
        dispatch(endSessionOfAnother(claims));
        normalizeCredentials(credentials, false);
        setAccessFlags(dispatch, claims);
      }
    } catch (error) {
      logger.warn(LogFeatures.LOGIN, 'Auth0Actions | login failed with reason:', describeSignInError(error));
      logger.info(LogFeatures.LOGIN, 'Auth0Actions | login - info: ', {
        realm,
        userName,
        entered: password ? 'valid' : 'not set',
        previousError,
      });
      if (isFirstAttempt) await tryOlderPlatform();
      else fail(describeSignInError(error));
      return;
    }

    if (isAppAccessRefused(claims)) {
      dispatch({
        type: types.loginFailed,
        payload: { status: 500, name: noDriverAppAccess },
      } satisfies AuthAction);
      const isOnOlderPlatform = [userTokenClaims.mymorvesta, userTokenClaims.dovra].every((claim) =>
        holdsFields(claims[claim]),
      );
      if (isFirstAttempt && isOnOlderPlatform) await tryOlderPlatform();
      return;
    }

    const isOlderPlatformOnly = isDovraOnlyDriver(claims);
    const mustChangePassword = credentials.resetPassword === passwordConstants.resetPasswordFalse;
    if (mustChangePassword) {
      const { isGranted, response } = await dispatch(
        requestPasswordChangeToken(userStores?.[isOlderPlatformOnly && !isFirstAttempt ? 0 : 1], request),
      );
      if (!isGranted) {
        const { error, error_description } = response ? refusalOf(response) : {};
        // Nobody is signed in, so nothing may be left to renew.
        await clearRefreshToken().catch(() => undefined);
        fail({ name: error, message: error_description, status: response?.statusCode });
        return;
      }
    }

    const isFleetDriver = isFirstAttempt && hasFeature(featuresOf(claims), 'driver-app');
    // The tokens start the requests that find out the generation, and those look at the loader.
    if (isFleetDriver) {
      dispatch({ type: types.setAuthenticationLoader, payload: true } satisfies AuthAction);
    }
    // The flag outlives a sign-out: an account that says nothing must not get that of the driver before.
    const { resetPassword = passwordConstants.resetPasswordTrue } = credentials;
    dispatch({ type: types.setTokens, payload: { ...credentials, resetPassword } } satisfies AuthAction);
    await storeText(passwordConstants.resetPasswordKey, resetPassword);
    if (!(mustChangePassword && isOlderPlatformOnly)) {
      const time = getCurrentUTCTime();
      await storeText('LoginTimestamp', String(time));
      if (appConstants.supportOfflineLinking) {
        dispatch(linkVehicleActions.setRecentDriverStatus({ timeStamp: time }));
      }
    }
    if (isFleetDriver) await dispatch(validateUserEnvironments(claims, true));
    else dispatch(updateSelectedAppVersion(versions.v1, claims));
  };

function olderPlatformRealm(environmentName = ''): Auth0Realm {
  return environmentName.includes('Production')
    ? auth0Realms.MyMorvestaUserSyncProdB
    : auth0Realms.MyMorvestaUserSync;
}

function setAccessFlags(dispatch: AppDispatch, claims: Claims): void {
  const { Available, NotAvailable } = appConstants.FeatureOption;
  const features = featuresOf(claims);
  const { id, name } = organisationOf(claims);
  if (id && name) dispatch(companyActions.setCompany({ companyId: id, companyName: name }));
  dispatch(
    companyActions.setScheduledTripAccess(hasFeature(features, 'st-schedule') ? Available : NotAvailable),
  );
  dispatch(configActions.enableEcoReporting(hasEcoReportingAccess(features) ? Available : NotAvailable));
  featureDuties.enableDriverActivitySelection?.(hasActivitySelectionFromActivityModuleAccess(features));
}

function holdsFields(claim: unknown): boolean {
  return isJson(claim) && Object.keys(claim).length > 0;
}
