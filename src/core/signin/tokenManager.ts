import { notBuilt } from '../notBuilt';
import type { Auth0Config, Credentials } from './signInTypes';

/** What one renewal gave. */
export interface TokenRenewal {
  tokens: Credentials;
}

/** Callers at the same time share one renewal. */
export const tokenManager: { renewToken(auth0Config: Auth0Config): Promise<TokenRenewal> } = {
  renewToken: () => notBuilt('tokenManager'),
};
