import { defaultVeldorFeaturesConfig } from '@/core/configuration/features/defaultVeldorFeaturesConfig';
import {
  featureControlHelper,
  filterActiveModules,
} from '@/core/configuration/features/featureAccessControl';
import { appConstants } from '@/core/constants/appConstants';
import { passwordConstants } from '@/core/constants/passwordConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { featuresOf } from './driverAccess';
import { decodeToken } from './provider/tokenAnswer';
import type { Claims, Credentials } from './signInTypes';
import { saveRefreshToken } from './tokens/refreshToken';

/** Adds the decoded claims to the record, which it gives back, and saves the refresh token. */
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
    credentials.accessTokenExp = expiryOf(decodeToken(accessToken), credentials);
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

/**
 * When a token that has just come expires, by the phone's clock. By the provider's clock it could be expired at once on
 * a phone that runs ahead, and count as valid for too long on one that was set back at a border.
 */
function expiryOf(
  { exp, iat = 0 }: Claims,
  { expiresIn: lifetime = iat && exp && exp - iat, askedAt = Date.now() }: Credentials,
): number | undefined {
  return lifetime ? askedAt / 1000 + lifetime : exp;
}
