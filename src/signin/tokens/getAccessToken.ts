import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { isNetworkAvailable } from '@/core/utils/sharedUtils';
import type { AuthAction } from '../state/authActions';
import { auth0ActionTypes } from '../state/authActions';
import { renewSession, validAccessToken } from './renewSession';

/** The token that has replaced a refused one. If it is refused too, another would not help. */
let replacement: string | undefined;

/**
 * The token for a request to the driver BFF, renewed when it has expired. Rejects without network. `refused` is a token
 * that the backend has just refused: on a device whose clock was set back it may look valid for hours.
 */
export async function getAccessToken(refused?: string): Promise<string> {
  const { config, device } = store.getState();
  logger.info(LogFeatures.LOGIN, 'Auth0Actions | getAccessToken | isConnected: ', device.isConnected);
  const auth0Config = config.environment?.auth0Config;
  if (!auth0Config) throw new Error('Not initialized');
  const isReachable = await isNetworkAvailable().catch((error: unknown) => {
    logger.error(LogFeatures.LOGIN, 'Auth0Actions | getAccessToken | network unknown: ', String(error));
    return false;
  });
  logger.info(LogFeatures.LOGIN, 'Auth0Actions | getAccessToken | isNetworkAvailable: ', isReachable);
  if (!device.isConnected || !isReachable) throw new Error('No network');

  const token = validAccessToken();
  if (token && (token !== refused || token === replacement)) return token;
  const { accessTokenExp } = store.getState().auth;
  logger.info(
    LogFeatures.LOGIN,
    `Auth0Actions | getAccessToken | Access token expired at ${toDateText(accessTokenExp)}, requesting a new one`,
  );
  const renewed = await renewSession(auth0Config, ({ name, message, description, status }) => {
    logger.error(
      LogFeatures.LOGIN,
      'Auth0Actions | getAccessToken | unable to request new tokens, error received: ',
      { message, description },
    );
    // The session goes on if a token is left: the backend may have refused it for one request only.
    if (token) return;
    store.dispatch({
      type: auth0ActionTypes.refreshTokensFailed,
      payload: { name, message, status },
    } satisfies AuthAction);
  });
  if (refused) replacement = renewed;
  return renewed;
}

function toDateText(seconds: number | undefined): string {
  return seconds === undefined ? 'an unknown time' : new Date(seconds * 1000).toISOString();
}
