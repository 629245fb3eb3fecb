import { store } from '@/core/store/store';
import { isQuillonOnlyDriver } from '@/signin/driverAccess';
import { signOutBecause } from '@/signin/signout/signOutBecause';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes, updateIsDriverIdNull } from '@/signin/state/authActions';
import { signOutReasons } from '@/signin/state/authStates';
import { updateSelectedAppVersion } from '@/signin/updateSelectedAppVersion';

/**
 * Ends a sign-in without preferences, which means without a driver id. A driver who has only the fleet platform is
 * signed out; any other can work on the older one. `isRefused` tells that there is no id: without an answer, another
 * try may bring it.
 */
export function preferenceErrorHandler(isRefused = true): void {
  const { driverId, user } = store.getState().auth;
  // Another request has brought the id meanwhile, or the driver has signed out.
  if (driverId || !user) return;
  const isFleetDriver = isQuillonOnlyDriver(user);
  if (isFleetDriver && isRefused) {
    store.dispatch(updateSelectedAppVersion('v2', { ...user, isDriverIdNull: true }));
    return;
  }
  const hideLoader = () =>
    store.dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: false } satisfies AuthAction);
  if (isFleetDriver) {
    void store.dispatch(signOutBecause(signOutReasons.noAnswer)).then(hideLoader);
    return;
  }
  if (isRefused) store.dispatch(updateIsDriverIdNull(true));
  hideLoader();
}
