import { driverBFFRoutes } from '../bff/driverBFFRoutes';
import type { HttpResponse } from '../bff/HttpResponse';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { askProvider } from './askProvider';
import type { PasswordRealmRequest } from './createAuth0Client';
import type { UserManagementConfig } from './signInTypes';

/** The token that a change of the password needs. Resolves with nothing when no answer came. */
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
