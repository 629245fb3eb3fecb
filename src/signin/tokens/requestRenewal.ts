import { bffTimes } from '@/core/bff/bffTimes';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { currentSession } from '../currentSession';
import { askProvider } from '../provider/providerRequests';
import { isRefusal, refusalOf, tokensOf } from '../provider/tokenAnswer';
import type { Auth0Config, Credentials } from '../signInTypes';
import { replaceRefreshToken } from './refreshToken';

/** The result of a renewal. */
export interface TokenRenewal {
  tokens: Credentials;
}

export class RenewalError extends Error {
  override name = 'RenewalError';
  constructor(
    message: string,
    /** The provider's own description. */
    readonly description?: string,
    /** The status of a refusal by the provider itself. Absent when the provider has not judged the session. */
    readonly status?: number,
  ) {
    super(message);
  }
}

/**
 * Gets new tokens for a refresh token. The provider accepts each refresh token only once, so the new one is stored in
 * the place of the old one before the next renewal.
 */
export async function requestRenewal(
  { domain, clientId, audience, scope }: Auth0Config,
  refreshToken: string,
): Promise<TokenRenewal> {
  const session = currentSession();
  const askedAt = Date.now();
  const request = {
    audience,
    scope,
    client_id: clientId,
    refresh_token: refreshToken,
    grant_type: 'refresh_token',
  };
  const response = await askProvider(domain, driverBFFRoutes.auth0, request, bffTimes.answerLimit).catch(
    (failure: unknown) => Promise.reject(new RenewalError(String(failure))),
  );
  const tokens = tokensOf(response);
  if (!tokens) {
    logger.info(
      LogFeatures.LOGIN,
      'Auth0TokenManager |',
      'error while fetching access token using refresh token',
      response.json,
    );
    const { error, error_description } = refusalOf(response);
    const status = isRefusal(response) ? response.statusCode : undefined;
    throw new RenewalError(`refresh token error ${error}`, error_description, status);
  }
  logger.info(LogFeatures.LOGIN, 'Auth0TokenManager | Token Renewal Successful');
  if (tokens.refreshToken) {
    await replaceRefreshToken(refreshToken, tokens.refreshToken, session !== currentSession()).catch(
      (error: unknown) =>
        logger.error(
          LogFeatures.LOGIN,
          'Auth0TokenManager | the new refresh token is not stored: ',
          String(error),
        ),
    );
  }
  return { tokens: { ...tokens, askedAt } };
}
