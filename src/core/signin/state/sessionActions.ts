import type {
  AuthenticationState,
  PasswordResetFlag,
  ResetPasswordWebView,
  SignInError,
} from '../signInTypes';
import type { AuthAction } from './AuthAction';
import { auth0ActionTypes as types } from './auth0ActionTypes';

/** The error counts for a driver who is signed out only. */
export const updateLoginState = (state: AuthenticationState, error: SignInError = {}) =>
  ({ type: types.updateLoginState, payload: { ...error, state } }) satisfies AuthAction;

export const clearErrorState = () => ({ type: types.clearError }) satisfies AuthAction;

export const updateIsDriverIdNull = (flag: boolean) =>
  ({ type: types.setIsDriverIdNull, payload: flag }) satisfies AuthAction;

/** The banner that says that the vehicle went to another driver. */
export const updateForceLogoutVisible = (flag: boolean) =>
  ({ type: types.setForceLogoutVisible, payload: flag }) satisfies AuthAction;

/** The banner that says that the driver may not use the app any more. */
export const updateAppAccessForceLogout = (flag: boolean) =>
  ({ type: types.setAppAccessForceLogout, payload: flag }) satisfies AuthAction;

export const clearAuthErrors = (flag: boolean) =>
  ({ type: types.clearAuthErrors, payload: flag }) satisfies AuthAction;

export const updatePrivacyPolicy = (flag: boolean) =>
  ({ type: types.privacyPolicy, payload: flag }) satisfies AuthAction;

/** Without a page it closes the one on view. */
export const updateResetPasswordWebView = (page?: ResetPasswordWebView) =>
  ({ type: types.resetPasswordWebView, payload: page }) satisfies AuthAction;

export const updateChangePasswordState = (flag?: PasswordResetFlag) =>
  ({ type: types.changePassword, payload: flag }) satisfies AuthAction;

export const showLoaderForChangePassword = (flag: boolean) =>
  ({ type: types.changePassword_Loader, payload: flag }) satisfies AuthAction;

export const changePasswordAuthFailureState = (message?: string) =>
  ({ type: types.changePasswordFailure, payload: message }) satisfies AuthAction;
