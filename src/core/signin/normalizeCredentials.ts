import { notBuilt } from '../notBuilt';
import type { Credentials } from './signInTypes';

/** Adds the decoded claims and saves the refresh token; gives back the same record. */
export const normalizeCredentials: (credentials: Credentials, isSocialLogin: boolean) => Credentials = () =>
  notBuilt('normalizeCredentials');
