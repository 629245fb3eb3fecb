import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { setSecret } from '@/platform/storage/secureStore';
import { isDriverIdNull } from './driverAccess';
import type { AppVersion, Claims } from './signInTypes';
import { logout } from './signout/logout';
import type { AuthAction } from './state/authActions';
import { auth0ActionTypes, updateIsDriverIdNull } from './state/authActions';

type SelectedAppVersionAction = Extract<AuthAction, { type: typeof auth0ActionTypes.selectedAppVersion }>;

/**
 * Chooses the driver's platform, or none. If `claims` are given and lack a driver id for that platform, the driver is
 * signed out.
 */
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
  // Stored apart, since a push may need the platform before the saved state is back.
  setSecret('appVersion', version ?? '').catch((error: unknown) =>
    logger.error(LogFeatures.LOGIN, '| updateSelectedAppVersion | setting app version: ', String(error)),
  );
  return { type: auth0ActionTypes.selectedAppVersion, payload: version };
}
