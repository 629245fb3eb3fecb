import { bffTimes } from '@/core/bff/bffTimes';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { currentSession } from '../currentSession';
import type { AuthAction } from '../state/authActions';
import { auth0ActionTypes } from '../state/authActions';
import { isSignedOut, isUnanswered, renewSession } from '../tokens/renewSession';
import { noRefreshToken } from '../tokens/tokenManager';

/**
 * Sets up the identity provider of the chosen environment, and begins to renew the tokens of a running session. A
 * driver who is signed out stays signed out, even if a refresh token was left behind.
 */
export const initAuth0 = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const { auth, config, device } = getState();
  const { auth0Config, auth0ConfigChangePassword } = config.environment ?? {};
  dispatch({
    type: auth0ActionTypes.initAuth0,
    payload: { auth0Config, auth0ConfigChangePassword },
  } satisfies AuthAction);
  if (!device.isConnected) {
    logger.warn(LogFeatures.LOGIN, 'Auth0Actions | initAuth0 aborted - isConnected = false!');
    return;
  }
  if (!auth0Config) {
    logger.warn(LogFeatures.LOGIN, 'Auth0Actions | initAuth0 aborted - auth0Config not set!');
    return;
  }
  logger.info(LogFeatures.LOGIN, 'Auth0Actions | Auth0 config', auth0Config);
  if (isSignedOut(auth)) return;

  void renewUntilAnswered(auth0Config, ({ name, message, description, status }) => {
    if (message === noRefreshToken) {
      logger.info(LogFeatures.LOGIN, '| initAuth | No refresh token in internal storage. No session active.');
      return;
    }
    logger.error(LogFeatures.LOGIN, '| initAuth | renewal of tokens failed: ', { message, description });
    dispatch({
      type: auth0ActionTypes.refreshTokensFailed,
      payload: { name, message, status },
    } satisfies AuthAction);
  });
};

async function renewUntilAnswered(...renewal: Parameters<typeof renewSession>): Promise<void> {
  const session = currentSession();
  while (session === currentSession()) {
    try {
      await renewSession(...renewal);
      return;
    } catch (error) {
      if (!isUnanswered(error)) return;
    }
    await new Promise((resolve) => setTimeout(resolve, bffTimes.nextTryAfter));
  }
}
