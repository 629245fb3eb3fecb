import type { HttpResponse } from '../bff/HttpResponse';
import { notBuilt } from '../notBuilt';
import type { PasswordRealmRequest } from './createAuth0Client';
import type { UserManagementConfig } from './signInTypes';

/** The token that a change of the password needs. Resolves with nothing when no answer came. */
export const getTokenForChangePasswordAuth: (
  config: UserManagementConfig,
  request: PasswordRealmRequest,
) => Promise<HttpResponse | undefined> = () => notBuilt('getTokenForChangePasswordAuth');
