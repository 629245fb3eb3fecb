import { isQuillonOnlyDriver } from '@/core/signin/driverAccess';
import { signOutBecause } from '@/core/signin/signout/signOutBecause';
import type { AuthAction } from '@/core/signin/state/authActions';
import { auth0ActionTypes, updateIsDriverIdNull } from '@/core/signin/state/authActions';
import { signOutReasons } from '@/core/signin/state/authStates';
import { updateSelectedAppVersion } from '@/core/signin/updateSelectedAppVersion';
import { store } from '@/core/store/store';

/**
 * Without preferences there is no driver id. Who works with the fleet platform alone is signed out; the others can
 * go on with the older one. Only a refusal means that there is no id: without an answer, another try may bring it.
 */
export function preferenceErrorHandler(isRefused: boolean): void {
  const { driverId, user } = store.getState().auth;
  // Another request has brought the id by now, or the driver has signed out.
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
