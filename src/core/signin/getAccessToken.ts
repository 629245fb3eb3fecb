import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { store } from '../store/store';
import { isNetworkAvailable } from '../utils/connection';
import { renewSession, validAccessToken } from './renewSession';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes } from './state/auth0ActionTypes';

/** The token for a request to the driver BFF, renewed when it has expired. Nobody gets one without network. */
export async function getAccessToken(): Promise<string> {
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
  if (token) return token;
  const { accessTokenExp } = store.getState().auth;
  logger.info(
    LogFeatures.LOGIN,
    `Auth0Actions | getAccessToken | Access token expired at ${toDateText(accessTokenExp)}, requesting a new one`,
  );
  return renewSession(auth0Config, ({ name, message, description, status }) => {
    logger.error(
      LogFeatures.LOGIN,
      'Auth0Actions | getAccessToken | unable to request new tokens, error received: ',
      { message, description },
    );
    store.dispatch({
      type: auth0ActionTypes.refreshTokensFailed,
      payload: { name, message, status },
    } satisfies AuthAction);
  });
}

function toDateText(seconds: number | undefined): string {
  return seconds === undefined ? 'an unknown time' : new Date(seconds * 1000).toISOString();
}
