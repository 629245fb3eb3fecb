import { currentSession } from '../currentSession';
import type { Auth0Config } from '../signInTypes';
import { getRefreshToken } from './refreshToken';
import { RenewalError, requestRenewal, type TokenRenewal } from './requestRenewal';

export type { TokenRenewal } from './requestRenewal';

export const noRefreshToken = 'No refresh token found in secure storage';

class TokenManager {
  /** The renewal under way, and the session that it is for. */
  private tokenRenewalPromise?: Promise<TokenRenewal>;
  private session?: number;

  /** Callers at the same time share one renewal. */
  renewToken(auth0Config: Auth0Config): Promise<TokenRenewal> {
    const session = currentSession();
    if (this.tokenRenewalPromise && this.session === session) return this.tokenRenewalPromise;
    const renewal = renew(auth0Config).finally(() => {
      if (this.tokenRenewalPromise === renewal) this.tokenRenewalPromise = undefined;
    });
    this.tokenRenewalPromise = renewal;
    this.session = session;
    return renewal;
  }
}

async function renew(auth0Config: Auth0Config): Promise<TokenRenewal> {
  const refreshToken = await getRefreshToken();
  if (!refreshToken) throw new RenewalError(noRefreshToken);
  return requestRenewal(auth0Config, refreshToken);
}

/** Renews the tokens of the running session. */
export const tokenManager = new TokenManager();
