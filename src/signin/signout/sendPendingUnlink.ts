import { bffTimes } from '@/core/bff/bffTimes';
import { outcomeOf } from '@/core/bff/queue/outcomeOf';
import { bffActions } from '@/core/bff/state/bffActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { platformOf } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import type { Auth0Config } from '../signInTypes';
import { clearUnlinkRefreshToken, getUnlinkRefreshToken } from '../tokens/refreshToken';
import { isSignedOut, isUnanswered } from '../tokens/renewSession';
import { RenewalError, requestRenewal } from '../tokens/requestRenewal';
import { noRefreshToken } from '../tokens/tokenManager';
import { assetToLeave, unlinkQilVehicle } from './unlinkQilVehicle';

let underWay: Promise<void> | undefined;
let nextTry: ReturnType<typeof setTimeout> | undefined;
let failures = 0;

/**
 * Sends the unlink that a sign-out has kept, if there is one. Never rejects: after a failure it tries again by itself, at
 * growing intervals, also while the next driver works. Only one try runs at a time, since the refresh token of the unlink
 * can be used only once.
 */
export const sendPendingUnlink = (): AppThunk<Promise<void>> => (dispatch, getState) => {
  clearTimeout(nextTry);
  underWay ??= dispatch(send()).finally(() => {
    underWay = undefined;
    failures = getState().bffReducer.pendingUnlinkRequest ? failures + 1 : 0;
    if (failures === 0) return;
    const pause = Math.min(bffTimes.retryWait * 2 ** failures, bffTimes.nextTryAfter);
    nextTry = setTimeout(() => void dispatch(sendPendingUnlink()), pause);
  });
  return underWay;
};

/** Whether the unlink might take the vehicle from a driver at work: he may be the same, or may have the same vehicle. */
function mayHitDriver(request: string, { auth, linkVehicleReducer }: RootState): boolean {
  if (isSignedOut(auth) || platformOf(auth.selectedAppVersion) === 'older') return false;
  const { driverId, assetId } = JSON.parse(request);
  return !auth.driverId || auth.driverId === String(driverId) || assetToLeave(linkVehicleReducer) === assetId;
}

const send = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const { auth, bffReducer, device } = getState();
  const { pendingUnlinkRequest: request } = bffReducer;
  if (!request || !auth.auth0Config || !device.isConnected || mayHitDriver(request, getState())) return;
  try {
    await giveBack(request, auth.auth0Config);
    // Another sign-out may have kept its own unlink in the meantime.
    if (getState().bffReducer.pendingUnlinkRequest !== request) return;
    dispatch(bffActions.setPendingUnlinkRequest());
    await clearUnlinkRefreshToken();
  } catch (error) {
    logger.info(LogFeatures.LOGIN, 'veldor unlink failed ', failureText(error));
  }
};

/** Rejects when another try may succeed. */
async function giveBack(request: string, auth0Config: Auth0Config): Promise<void> {
  try {
    const refreshToken = await getUnlinkRefreshToken();
    if (!refreshToken) throw new RenewalError(noRefreshToken);
    const renewal = await requestRenewal(auth0Config, refreshToken);
    if (mayHitDriver(request, store.getState())) throw new Error('a driver may have the vehicle again');
    const answer = await unlinkQilVehicle(request, renewal);
    if (outcomeOf(answer, 0) === 'later') throw new Error(`status ${answer.statusCode}`);
  } catch (error) {
    if (!(error instanceof RenewalError) || isUnanswered(error)) throw error;
    logger.warn(LogFeatures.LOGIN, 'veldor unlink given up, nobody may send it: ', error.message);
  }
}
