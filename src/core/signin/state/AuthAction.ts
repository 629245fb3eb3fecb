import type {
  AppVersion,
  Auth0Config,
  AuthenticationState,
  Credentials,
  ForcedLogoutData,
  LinkedVehicle,
  PasswordResetFlag,
  ResetPasswordWebView,
  SignInError,
  UserManagementConfig,
  VehicleLinkState,
} from '../signInTypes';
import type { auth0ActionTypes as types } from './auth0ActionTypes';

type FlagType =
  | typeof types.privacyPolicy
  | typeof types.changePassword_Loader
  | typeof types.setAuthenticationLoader
  | typeof types.setForceLogoutVisible
  | typeof types.setAppAccessForceLogout
  | typeof types.setIsDriverIdNull
  | typeof types.clearAuthErrors;

/** Every action of the session slice in its exact form. */
export type AuthAction =
  | {
      type: typeof types.initAuth0;
      payload: { auth0Config?: Auth0Config; auth0ConfigChangePassword?: readonly UserManagementConfig[] };
    }
  | { type: typeof types.setTokens; payload: Credentials }
  | { type: typeof types.logout }
  | { type: typeof types.updateLoginState; payload: { state: AuthenticationState } & SignInError }
  | { type: typeof types.loginFailed; payload: SignInError }
  | { type: typeof types.refreshTokensFailed; payload: SignInError }
  | { type: typeof types.beginLogout }
  | { type: typeof types.linkVehicle; payload: LinkedVehicle }
  | { type: typeof types.unlinkVehicle; payload?: unknown }
  | {
      type: typeof types.updateLinkVehicleStatus;
      payload: { state: VehicleLinkState; error?: { message?: string } };
    }
  | { type: typeof types.removeVehicle; payload: Pick<LinkedVehicle, 'id'> }
  | { type: typeof types.setForceLogoutData; payload: { forceLogoutData: ForcedLogoutData } }
  | { type: typeof types.changePassword; payload?: PasswordResetFlag }
  | { type: typeof types.userManagementAuthToken; authToken: string; payload: string }
  | { type: typeof types.changePasswordFailure; payload?: string }
  | { type: typeof types.selectedAppVersion; payload?: AppVersion }
  | { type: typeof types.resetPasswordWebView; payload?: ResetPasswordWebView }
  | { type: typeof types.setDriverId; payload?: string }
  | { type: typeof types.clearError }
  | { type: FlagType; payload: boolean };
