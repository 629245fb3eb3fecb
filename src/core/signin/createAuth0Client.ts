import { notBuilt } from '../notBuilt';
import type { Auth0Config, Credentials } from './signInTypes';
import type { SocialConnection } from './socialConnections';

export interface PasswordRealmRequest {
  username: string;
  password: string;
  realm: string;
  audience: string;
  scope: string;
}

/** Rejections carry `name` and `message` (the provider's `error` and `error_description`) and `status`. */
export interface Auth0Client {
  passwordRealm(request: PasswordRealmRequest): Promise<Credentials>;
  /** Opens the system's browser; there is none to open in a web page, where it rejects. */
  authorize(request: { connection: SocialConnection; audience: string; scope: string }): Promise<Credentials>;
  clearSession(options: { federated: boolean }): Promise<void>;
}

export const createAuth0Client: (config: Auth0Config) => Auth0Client = () => notBuilt('createAuth0Client');
