import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { cancelAllLocalNotifications } from '@/platform/notifications/localNotifications';
import { updateAppAccessForceLogout } from '@/signin/auth0Actions';
import { signOutBecause } from '@/signin/signout/signOutBecause';
import { authenticationStates, signOutReasons, vehicleLinkStates } from '@/signin/state/authStates';
import { noRefreshToken } from '@/signin/tokens/tokenManager';

/** Statuses by which the identity provider refuses a session. */
const refusals: readonly (number | undefined)[] = [400, 401, 403];

/** Signs out a driver whose tokens could not be renewed, as soon as there is a network. */
export function useSignOutAfterFailedRenewal(): void {
  const hasFailed = useSelector(
    ({ auth, device }: RootState) =>
      auth.loggedInState === authenticationStates.refresh_tokens_failed && Boolean(device.isConnected),
  );
  useEffect(() => {
    if (hasFailed) void tryStep('sign-out', signOut);
  }, [hasFailed]);
}

async function signOut(): Promise<void> {
  const log = (...parts: unknown[]) => logger.info(LogFeatures.SIGNOUT, ...parts);
  const { error, vehicleLinkState } = store.getState().auth;
  const isRefused = refusals.includes(error.status);
  if (error.message === 'Timeout') {
    log('Reason for Automatic Signout');
    log('Timeout while renewing token');
  } else {
    log('Following might be the reason for the Automatic Signout:');
    log(' Driver App Access Revoked for Veldor,');
    log(' Dovra Driver Made Inactive in Kr Connect');
  }
  if (isRefused) store.dispatch(updateAppAccessForceLogout(true));
  await cancelAllLocalNotifications().catch(() => undefined);
  // The app was closed during the driver's own sign-out, which had already removed the refresh token.
  const isLeaving = vehicleLinkState === vehicleLinkStates.unlinking && error.message === noRefreshToken;
  await store.dispatch(signOutBecause(isRefused || isLeaving ? undefined : signOutReasons.notRenewed));
}
