import { httpStatusCodes } from '@/core/bff/HttpResponse';
import { bffActions } from '@/core/bff/state/bffActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { clearUnlinkRefreshToken, getUnlinkRefreshToken } from '../tokens/refreshToken';
import { requestRenewal } from '../tokens/requestRenewal';
import { noRefreshToken } from '../tokens/tokenManager';
import { unlinkQilVehicle } from './unlinkQilVehicle';

let underWay: Promise<void> | undefined;

/**
 * Sends the unlink that a sign-out kept, if there is one. It never rejects: the next try comes soon. Its token serves
 * once, so two at a time would spoil it for each other, and so would an app that closes in the middle.
 */
export const sendPendingUnlink = (): AppThunk<Promise<void>> => (dispatch) => {
  underWay ??= dispatch(send()).finally(() => {
    underWay = undefined;
  });
  return underWay;
};

const send = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const { auth, bffReducer } = getState();
  const { pendingUnlinkRequest: request } = bffReducer;
  if (!request || !auth.auth0Config) return;
  try {
    const refreshToken = await getUnlinkRefreshToken();
    if (!refreshToken) throw new Error(noRefreshToken);
    const renewal = await requestRenewal(auth.auth0Config, refreshToken);
    const { statusCode } = await unlinkQilVehicle(request, renewal);
    if (statusCode !== httpStatusCodes.success) throw new Error(`status ${statusCode}`);
    // Another sign-out may have left its own in the meantime.
    if (getState().bffReducer.pendingUnlinkRequest !== request) return;
    dispatch(bffActions.setPendingUnlinkRequest());
    await clearUnlinkRefreshToken();
  } catch (error) {
    logger.info(LogFeatures.LOGIN, 'veldor unlink failed ', failureText(error));
  }
};
