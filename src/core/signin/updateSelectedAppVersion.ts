import { notBuilt } from '../notBuilt';
import type { AppVersion, Claims } from './signInTypes';
import type { AuthAction } from './state/AuthAction';
import type { auth0ActionTypes } from './state/auth0ActionTypes';

type SelectedAppVersionAction = Extract<AuthAction, { type: typeof auth0ActionTypes.selectedAppVersion }>;

/** Chooses the generation, or none. With claims that lack a driver id for it, the driver is signed out. */
export const updateSelectedAppVersion: (version?: AppVersion, claims?: Claims) => SelectedAppVersionAction =
  () => notBuilt('updateSelectedAppVersion');
