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

/** The access token, unless it has expired. */
export function validAccessToken(): string | undefined {
  const { accessToken, accessTokenExp = Number.POSITIVE_INFINITY } = store.getState().auth;
  return accessTokenExp * 1000 > Date.now() ? accessToken : undefined;
}

/** Whether the renewal failed without a refusal by the provider. The session then goes on, as without network. */
export function isUnanswered(error: unknown): boolean {
  return error instanceof RenewalError && error.message !== noRefreshToken && error.status === undefined;
}

/**
 * Renews the tokens of the signed-in driver and resolves with the new access token. Calls `onFailure` when the failure
 * ends the session. If the driver signs out in between, the store stays as it is.
 */
export async function renewSession(
  auth0Config: Auth0Config,
  onFailure: (error: RenewalError) => void,
): Promise<string> {
  const session = currentSession();
  const isOver = () => {
    const { auth } = store.getState();
    // A driver whose platform is still set has not been signed out, whatever `loggedInState` says.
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
  // The refresh token is already stored, and may have been removed again since. The answer may lack an identity token.
  const credentials = normalizeCredentials({ idToken, ...tokens, refreshToken: undefined }, isSocialLogin);
  // The flag of the old identity token may be outdated, and that of a new one must not close the page for a new
  // password.
  if (!tokens.idToken || mayKeepPassword(store.getState())) credentials.resetPassword = undefined;
  if (!isAppAccessRefused(credentials.user)) {
    store.dispatch({ type: auth0ActionTypes.setTokens, payload: credentials } satisfies AuthAction);
    return;
  }
  // All requests that waited for this renewal get here, but the driver is signed out only once.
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
