import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { cancelAllLocalNotifications } from '@/platform/notifications/localNotifications';
import { currentSession } from '../currentSession';
import { isAppAccessRefused } from '../driverAccess';
import { normalizeCredentials } from '../normalizeCredentials';
import { mayKeepPassword } from '../password/mayKeepPassword';
import { providerTimeOut } from '../provider/tokenAnswer';
import type { Auth0Config, AuthState, Credentials } from '../signInTypes';
import { signOutBecause } from '../signout/signOutBecause';
import type { AuthAction } from '../state/authActions';
import { auth0ActionTypes, updateAppAccessForceLogout } from '../state/authActions';
import { authenticationStates } from '../state/authStates';
import { RenewalError } from './requestRenewal';
import { noRefreshToken, tokenManager } from './tokenManager';

const retries = 3;

const { logged_out, logging_in, log_in_failed, begin_logout, force_logout } = authenticationStates;
const leavingStates: readonly string[] = [begin_logout, force_logout];
const signedOutStates: readonly string[] = [logged_out, logging_in, log_in_failed];

export const isSignedOut = ({ loggedInState }: AuthState): boolean => signedOutStates.includes(loggedInState);

/** The access token, while it can still be used. */
export function validAccessToken(): string | undefined {
  const { accessToken, accessTokenExp = Number.POSITIVE_INFINITY } = store.getState().auth;
  return accessTokenExp * 1000 > Date.now() ? accessToken : undefined;
}

/** Whether the failure says nothing about the driver's session. He works on as without network. */
export function isUnanswered(error: unknown): boolean {
  return error instanceof RenewalError && error.message !== noRefreshToken && error.status === undefined;
}

/**
 * Renews the tokens of the signed-in driver and resolves with the new access token. `onFailure` hears of a renewal
 * that ends the session. When the driver has signed out in between, nothing of the outcome touches the store.
 */
export async function renewSession(
  auth0Config: Auth0Config,
  onFailure: (error: RenewalError) => void,
): Promise<string> {
  const session = currentSession();
  const isOver = () => {
    const { auth } = store.getState();
    // A driver who works in the app stays signed in although a check of the password has failed.
    return session !== currentSession() || (isSignedOut(auth) && !auth.selectedAppVersion);
  };

  for (let attempt = 0; ; attempt += 1) {
    let tokens: Credentials;
    try {
      ({ tokens } = await tokenManager.renewToken(auth0Config));
    } catch (failure) {
      const error = failure instanceof RenewalError ? failure : new RenewalError(String(failure));
      if (!isOver() && error.description === providerTimeOut) {
        const tokenOfOthers = validAccessToken();
        if (tokenOfOthers) return tokenOfOthers;
        if (attempt < retries) continue;
      }
      // A sign-out removes the refresh token a moment before the session ends.
      const isLeaving =
        error.message === noRefreshToken && leavingStates.includes(store.getState().auth.loggedInState);
      if (isUnanswered(error)) logger.warn(LogFeatures.LOGIN, 'renewSession | no answer: ', error.message);
      else if (!isOver() && !isLeaving) onFailure(error);
      throw error;
    }
    if (!isOver()) takeOver(tokens);
    return tokens.accessToken;
  }
}

let refused: Credentials | undefined;

function takeOver(tokens: Credentials): void {
  const { idToken, isSocialLogin = false } = store.getState().auth;
  // The refresh token is stored already, and may have been removed again. A renewal need not say again who signed in.
  const credentials = normalizeCredentials({ idToken, ...tokens, refreshToken: undefined }, isSocialLogin);
  // The driver may have changed the password since the old token was given out, or be about to.
  if (!tokens.idToken || mayKeepPassword(store.getState())) credentials.resetPassword = undefined;
  if (!isAppAccessRefused(credentials.user)) {
    store.dispatch({ type: auth0ActionTypes.setTokens, payload: credentials } satisfies AuthAction);
    return;
  }
  // Every request that waited for this renewal comes here, and one sign-out is enough.
  if (refused !== tokens) {
    refused = tokens;
    logger.info(LogFeatures.SIGNOUT, 'Automatic Sign out | Driver App Access Revoked for Veldor Driver ');
    cancelAllLocalNotifications().catch((error: unknown) =>
      logger.error(LogFeatures.SIGNOUT, 'Automatic Sign out | notifications stay: ', String(error)),
    );
    void store.dispatch(signOutBecause());
    store.dispatch(updateAppAccessForceLogout(true));
  }
  throw new Error('The driver may not use the app any more');
}
