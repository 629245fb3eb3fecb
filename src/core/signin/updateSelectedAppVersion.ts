import { setSecret } from '../../platform/secureStore';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { store } from '../store/store';
import { isDriverIdNull } from './driverAccess';
import { logout } from './logout';
import type { AppVersion, Claims } from './signInTypes';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes } from './state/auth0ActionTypes';
import { updateIsDriverIdNull } from './state/sessionActions';

type SelectedAppVersionAction = Extract<AuthAction, { type: typeof auth0ActionTypes.selectedAppVersion }>;

/** Chooses the generation, or none. With claims that lack a driver id for it, the driver is signed out. */
export function updateSelectedAppVersion(version?: AppVersion, claims?: Claims): SelectedAppVersionAction {
  if (version && claims) {
    const isWithoutDriverId = isDriverIdNull(version, claims);
    logger.info(
      LogFeatures.LOGIN,
      `| updateSelectedAppVersion | version: ${version}, isDriverIdNull: ${isWithoutDriverId}`,
    );
    if (isWithoutDriverId) {
      store.dispatch(updateIsDriverIdNull(true));
      store.dispatch(logout(true));
      return { type: auth0ActionTypes.selectedAppVersion };
    }
  }
  // Pushed messages are sorted by it before the saved state is back.
  setSecret('appVersion', version ?? '').catch((error: unknown) =>
    logger.error(LogFeatures.LOGIN, '| updateSelectedAppVersion | setting app version: ', String(error)),
  );
  return { type: auth0ActionTypes.selectedAppVersion, payload: version };
}
