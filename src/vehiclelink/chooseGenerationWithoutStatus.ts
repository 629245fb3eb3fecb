import { appConstants } from '@/core/constants/appConstants';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { store } from '@/core/store/store';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { updateSelectedAppVersion } from '@/signin/updateSelectedAppVersion';

/**
 * Chooses the platform of a driver who is signing in and whose status is not available. Only an account in the user
 * store of the older platform counts: drivers whom only its back office knows belong to the fleet platform too.
 */
export function chooseGenerationWithoutStatus(): void {
  const { user, showAuthenticationLoader } = store.getState().auth;
  if (!showAuthenticationLoader) return;
  const older = user?.[userTokenClaims.mymorvesta] as { userId?: unknown } | undefined;
  if (user?.[userTokenClaims.quillon] && !older?.userId) {
    store.dispatch(updateSelectedAppVersion(appConstants.versions.v2, user));
  } else {
    store.dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: false } satisfies AuthAction);
  }
}
