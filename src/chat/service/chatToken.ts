import { messageOptions } from '@/core/bff/BffMessage';
import { bffTimes } from '@/core/bff/bffTimes';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { HttpClient } from '@/core/bff/HttpClient';
import { type HttpAction, httpActions, httpStatusCodes, isStatusOk } from '@/core/bff/HttpResponse';
import { appConstants } from '@/core/constants/appConstants';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { settingActions } from '@/core/device/state/settingActions';
import { findEnvironment } from '@/core/environments/environments';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { setSecret } from '@/platform/storage/secureStore';
import { getAccessToken } from '@/signin/auth0Actions';
import { currentSession } from '@/signin/currentSession';
import { USER_TOKEN } from '../state/chatCodes';
import { getLoginId, isRegistered } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';
import { noteRegistration } from './registrations';

const { broadcastAPIStatus } = appConstants;
const lastRetry = 2;
const client = new HttpClient();

const logDebug = (...parts: unknown[]) => logger.debug(LogFeatures.PUSH_NOTIFICATION, ...parts);

const addressOf = (route: string) =>
  findEnvironment(store.getState().config.environment?.name).driverBFF + route;

function ask(method: HttpAction, route: string, body?: object) {
  const options = messageOptions(method, store.getState().auth.accessToken, JSON.stringify(body));
  return client.call(addressOf(route), { ...options, timeLimit: bffTimes.answerLimit });
}

/**
 * Fetches and stores a new token for the chat service. If the backend has refused the driver's own token, that one is
 * renewed before this resolves, so that another call can succeed. Rejects without network.
 */
export async function generateNewMirrorFlyToken(): Promise<string | { auth0TokenExpired: true } | undefined> {
  const { accessToken } = store.getState().auth;
  const session = currentSession();
  const response = await ask(httpActions.get, driverBFFRoutes.mirrorFlyLoginAPI);
  logDebug('NewMirrorFlyToken | response  |  ', response.statusCode);
  if (response.statusCode === httpStatusCodes.unAuthorized) {
    logDebug('auth0 token expired | response  |  ', response);
    await getAccessToken(accessToken).catch(() => undefined);
    return { auth0TokenExpired: true };
  }
  const token = (response.json as { data?: { token?: string } } | undefined)?.data?.token;
  if (response.statusCode !== httpStatusCodes.success || !token) return undefined;
  // The token of a driver who has left meanwhile must not stay on the device.
  if (session !== currentSession()) return undefined;
  await setSecret(USER_TOKEN, token);
  // Without a registration there is nothing to renew: the next one brings its own token.
  if (isRegistered()) {
    store.dispatch(messagingV2Actions.renewToken(token));
    await noteRegistration(getLoginId(), { token });
  }
  return token;
}

/** The new token. Asks a second time if the driver's own token had to be renewed first. */
export async function renewChatToken(): Promise<string | undefined> {
  let token = await generateNewMirrorFlyToken();
  if (typeof token === 'object') token = await generateNewMirrorFlyToken();
  return typeof token === 'string' ? token : undefined;
}

/** Asks the backend to delete the chat's broadcast table of this device, and notes the result. Never rejects. */
export async function deleteBroadcastTable(retryCount: number): Promise<void> {
  const token = await generateNewMirrorFlyToken().catch(() => undefined);
  if (typeof token === 'string') {
    const route = driverBFFRoutes.deleteBroadCastAPI;
    logDebug('Delete Broadcast Table Response | request details:  ', addressOf(route));
    const response = await ask(httpActions.post, route, { deviceToken: token }).catch(() => undefined);
    logDebug('Delete Broadcast Table Response | response  |  ', response);
    const isDone = response && isStatusOk(response.statusCode);
    store.dispatch(
      settingActions.updateBroadcastStatus(isDone ? broadcastAPIStatus.success : broadcastAPIStatus.failed),
    );
  } else if (retryCount < lastRetry) {
    logDebug(
      'Delete Broadcast Table Response | failed retrieving mirrorfly token  | retrying again | retryCount: ',
      retryCount + 1,
    );
    await deleteBroadcastTable(retryCount + 1);
  } else {
    logDebug(
      'Delete Broadcast Table Response | failed retrieving mirrorfly token  | retrying failed for the following userId :',
      store.getState().auth.user?.[userTokenClaims.quillon],
    );
    store.dispatch(settingActions.updateBroadcastStatus(broadcastAPIStatus.failed));
  }
}
