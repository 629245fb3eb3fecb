import { type PageName, PageNames } from '../core/pages/PageNames';
import type { AuthState } from '../core/signin/signInTypes';
import { authenticationStates } from '../core/signin/state/authenticationStates';

const {
  logging_in,
  log_in_failed,
  logged_out,
  force_logout,
  refresh_tokens_failed,
  begin_logout,
  log_in_success,
} = authenticationStates;
const signedOutStates: readonly string[] = [logging_in, log_in_failed, logged_out, force_logout];

/**
 * The screen of a driver who is not at work yet: the way in, the way out, and a password that must be changed.
 * There is none while tokens could not be renewed for want of a network.
 */
export function getHousekeepingScreenId(
  resetPassword: AuthState['resetPassword'],
  appVersion: AuthState['selectedAppVersion'],
  loggedInState: AuthState['loggedInState'],
  isConnected: boolean | null | undefined,
  isPrivacyPolicy: AuthState['isPrivacyPolicy'],
  resetPasswordWebView: AuthState['resetPasswordWebView'],
): PageName | undefined {
  if (isPrivacyPolicy !== true) return PageNames.PrivacyPolicy;
  if (resetPasswordWebView?.uri) return PageNames.ResetPassword;
  if (signedOutStates.includes(loggedInState)) return PageNames.Authentication;
  if (loggedInState === refresh_tokens_failed && isConnected) return PageNames.Authentication;
  if (loggedInState === begin_logout) return PageNames.Logout;
  if (loggedInState === log_in_success && !appVersion) return PageNames.SelectEnvironment;
  if (resetPassword === 'no' && appVersion === 'v1') return PageNames.ChangePassword;
  return undefined;
}
