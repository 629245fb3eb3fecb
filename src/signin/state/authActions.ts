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

/** Action types of the session slice, some of which other slices handle too. Their payloads: `AuthAction`. */
export const auth0ActionTypes = {
  initAuth0: 'INIT_AUTH0',
  setTokens: 'SET_TOKENS',
  logout: 'LOGOUT',
  updateLoginState: 'UPDATE_LOGIN_STATE',
  loginFailed: 'LOGIN_FAILED',
  refreshTokensFailed: 'REFRESH_TOKENS_FAILED',
  beginLogout: 'BEGIN_LOGOUT',
  linkVehicle: 'LINK_VEHICLE',
  unlinkVehicle: 'UNLINK_VEHICLE',
  vehicleLost: 'VEHICLE_LOST',
  updateLinkVehicleStatus: 'SET_LINK_STATUS',
  removeVehicle: 'REMOVE_VEHICLE',
  setForceLogoutData: 'SET_FORCE_LOGOUT_DATA',
  privacyPolicy: 'PRIVACY_POLICY',
  changePassword: 'CHANGE_PASSWORD',
  userManagementAuthToken: 'USER_MANAGEMENT_AUTH_TOKEN',
  changePassword_Loader: 'CHANGE_PASSWORD_LOADER_STATE',
  changePasswordFailure: 'CHANGE_PASSWORD_FAILURE',
  selectedAppVersion: 'SELECTED_APP_VERSION',
  resetPasswordWebView: 'RESET_PASSWORD_WEB_VIEW',
  setDriverId: 'SET_DRIVER_ID',
  setAuthenticationLoader: 'SET_AUTHENTICATION_LOADER',
  setForceLogoutVisible: 'SET_FORCE_LOGOUT_VISIBLE',
  setAppAccessForceLogout: 'SET_APP_ACCESS_FORCE_LOGOUT',
  clearError: 'CLEAR_ERROR',
  setIsDriverIdNull: 'SET_IS_DRIVER_ID_NULL',
  clearAuthErrors: 'CLEAR_AUTH_ERRORS',
} as const;

type FlagType =
  | typeof auth0ActionTypes.privacyPolicy
  | typeof auth0ActionTypes.changePassword_Loader
  | typeof auth0ActionTypes.setAuthenticationLoader
  | typeof auth0ActionTypes.setForceLogoutVisible
  | typeof auth0ActionTypes.setAppAccessForceLogout
  | typeof auth0ActionTypes.setIsDriverIdNull
  | typeof auth0ActionTypes.clearAuthErrors;

/** Every action of the session slice in its exact form. */
export type AuthAction =
  | {
      type: typeof auth0ActionTypes.initAuth0;
      payload: { auth0Config?: Auth0Config; auth0ConfigChangePassword?: readonly UserManagementConfig[] };
    }
  | { type: typeof auth0ActionTypes.setTokens; payload: Credentials }
  | { type: typeof auth0ActionTypes.logout }
  | { type: typeof auth0ActionTypes.updateLoginState; payload: { state: AuthenticationState } & SignInError }
  | { type: typeof auth0ActionTypes.loginFailed; payload: SignInError }
  | { type: typeof auth0ActionTypes.refreshTokensFailed; payload: SignInError }
  | { type: typeof auth0ActionTypes.beginLogout }
  | { type: typeof auth0ActionTypes.linkVehicle; payload: LinkedVehicle }
  | { type: typeof auth0ActionTypes.unlinkVehicle; payload?: unknown }
  | { type: typeof auth0ActionTypes.vehicleLost }
  | {
      type: typeof auth0ActionTypes.updateLinkVehicleStatus;
      payload: { state: VehicleLinkState; error?: { message?: string } };
    }
  | { type: typeof auth0ActionTypes.removeVehicle; payload: Pick<LinkedVehicle, 'id'> }
  | { type: typeof auth0ActionTypes.setForceLogoutData; payload: { forceLogoutData: ForcedLogoutData } }
  | { type: typeof auth0ActionTypes.changePassword; payload?: PasswordResetFlag }
  | { type: typeof auth0ActionTypes.userManagementAuthToken; authToken: string; payload: string }
  | { type: typeof auth0ActionTypes.changePasswordFailure; payload?: string }
  | { type: typeof auth0ActionTypes.selectedAppVersion; payload?: AppVersion }
  | { type: typeof auth0ActionTypes.resetPasswordWebView; payload?: ResetPasswordWebView }
  | { type: typeof auth0ActionTypes.setDriverId; payload?: string }
  | { type: typeof auth0ActionTypes.clearError }
  | { type: FlagType; payload: boolean };

/** `error` is kept only in the state "logged_out". */
export const updateLoginState = (state: AuthenticationState, error: SignInError = {}) =>
  ({ type: auth0ActionTypes.updateLoginState, payload: { ...error, state } }) satisfies AuthAction;

export const clearErrorState = () => ({ type: auth0ActionTypes.clearError }) satisfies AuthAction;

export const updateIsDriverIdNull = (flag: boolean) =>
  ({ type: auth0ActionTypes.setIsDriverIdNull, payload: flag }) satisfies AuthAction;

/** Shows or hides the banner about a vehicle that another driver has taken. */
export const updateForceLogoutVisible = (flag: boolean) =>
  ({ type: auth0ActionTypes.setForceLogoutVisible, payload: flag }) satisfies AuthAction;

/** Shows or hides the banner for a driver who may not use the app any more. */
export const updateAppAccessForceLogout = (flag: boolean) =>
  ({ type: auth0ActionTypes.setAppAccessForceLogout, payload: flag }) satisfies AuthAction;

export const clearAuthErrors = (flag: boolean) =>
  ({ type: auth0ActionTypes.clearAuthErrors, payload: flag }) satisfies AuthAction;

export const updatePrivacyPolicy = (flag: boolean) =>
  ({ type: auth0ActionTypes.privacyPolicy, payload: flag }) satisfies AuthAction;

/** Opens the page for a new password, or closes it. */
export const updateResetPasswordWebView = (page?: ResetPasswordWebView) =>
  ({ type: auth0ActionTypes.resetPasswordWebView, payload: page }) satisfies AuthAction;

export const updateChangePasswordState = (flag?: PasswordResetFlag) =>
  ({ type: auth0ActionTypes.changePassword, payload: flag }) satisfies AuthAction;

export const showLoaderForChangePassword = (flag: boolean) =>
  ({ type: auth0ActionTypes.changePassword_Loader, payload: flag }) satisfies AuthAction;

export const changePasswordAuthFailureState = (message?: string) =>
  ({ type: auth0ActionTypes.changePasswordFailure, payload: message }) satisfies AuthAction;
