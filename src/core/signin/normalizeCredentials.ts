import { defaultVeldorFeaturesConfig } from '../configuration/features/defaultVeldorFeaturesConfig';
import { featureControlHelper, filterActiveModules } from '../configuration/features/featureAccessControl';
import { appConstants } from '../constants/appConstants';
import { passwordConstants } from '../constants/passwordConstants';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { decodeToken } from './decodeToken';
import { featuresOf } from './driverAccess';
import { saveRefreshToken } from './refreshToken';
import type { Credentials } from './signInTypes';

/** Adds the decoded claims and saves the refresh token; gives back the same record. */
export function normalizeCredentials(credentials: Credentials, isSocialLogin: boolean): Credentials {
  const { refreshToken, idToken, accessToken } = credentials;
  if (refreshToken) {
    saveRefreshToken(refreshToken).catch((error: unknown) =>
      logger.error(LogFeatures.LOGIN, 'Auth0Actions | the refresh token is not saved: ', String(error)),
    );
  }
  try {
    credentials.isSocialLogin = isSocialLogin;
    const user = decodeToken(idToken);
    credentials.user = user;
    credentials.accessTokenExp = decodeToken(accessToken).exp as number | undefined;
    const account = user[passwordConstants.referenceKey] as
      | Pick<Credentials, 'resetPassword' | 'ident'>
      | undefined;
    if (account) {
      credentials.resetPassword = account.resetPassword;
      credentials.ident = account.ident;
    }
    if (appConstants.featureControl) featureControlHelper(featuresOf(user));
    else filterActiveModules(defaultVeldorFeaturesConfig);
  } catch (error) {
    logger.info(LogFeatures.LOGIN, 'exception | ', (error as Error).message);
  }
  return credentials;
}
