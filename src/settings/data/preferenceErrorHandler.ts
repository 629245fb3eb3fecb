import { isQuillonOnlyDriver } from '../../core/signin/driverAccess';
import type { AuthAction } from '../../core/signin/state/AuthAction';
import { auth0ActionTypes } from '../../core/signin/state/auth0ActionTypes';
import { updateIsDriverIdNull } from '../../core/signin/state/sessionActions';
import { updateSelectedAppVersion } from '../../core/signin/updateSelectedAppVersion';
import { store } from '../../core/store/store';

/**
 * Without preferences there is no driver id. Who works with the fleet platform alone is signed out; the others can
 * go on with the older one.
 */
export function preferenceErrorHandler(): void {
  const { driverId, user } = store.getState().auth;
  // Another request has brought the id by now, or the driver has signed out.
  if (driverId || !user) return;
  if (isQuillonOnlyDriver(user)) {
    store.dispatch(updateSelectedAppVersion('v2', { ...user, isDriverIdNull: true }));
    return;
  }
  store.dispatch(updateIsDriverIdNull(true));
  store.dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: false } satisfies AuthAction);
}
