import type { VeldorFeaturesConfig } from '@/core/configuration/features/defaultVeldorFeaturesConfig';
import { appConstants } from '@/core/constants/appConstants';
import type { Auth0Config, ChangePasswordConfig } from '@/core/environments/environments';
import type { authenticationStates, vehicleLinkStates } from './state/authStates';

/** The identity provider's databases. A sign-in tries the first, then the one of the older platform. */
export const auth0Realms = appConstants.auth0Realms;

export type Auth0Realm = (typeof auth0Realms)[keyof typeof auth0Realms];

export const socialConnections = { google: 'google-oauth2', morvesta: 'MorvestaAD' } as const;

export type SocialConnection = (typeof socialConnections)[keyof typeof socialConnections];

export type { Auth0Config } from '@/core/environments/environments';
export type UserManagementConfig = ChangePasswordConfig;

export type AuthenticationState = (typeof authenticationStates)[keyof typeof authenticationStates];
export type VehicleLinkState = (typeof vehicleLinkStates)[keyof typeof vehicleLinkStates];
/** The generation of the app that the driver works with. */
export type AppVersion = 'v1' | 'v2';

/** The decoded identity token. The platforms' own claims stand under the names of `userTokenClaims`. */
export interface Claims {
  sub?: string;
  name?: string;
  given_name?: string;
  family_name?: string;
  nickname?: string;
  email?: string;
  /** When the token was issued and when it expires, in seconds since 1970. */
  iat?: number;
  exp?: number;
  /** Set only on a copy of the claims, for `updateSelectedAppVersion`. Never saved. */
  isDriverIdNull?: boolean;
  [claim: string]: unknown;
}

export interface FeatureGrant {
  fid: string;
  /** The level that was granted. */
  pl?: number;
}

/** The result of a sign-in, of a renewal of the tokens and of a check of the password. */
export interface Credentials {
  accessToken: string;
  idToken?: string;
  refreshToken?: string;
  expiresIn?: number;
  /** Milliseconds since 1970: when a renewal was asked for. The phone may have slept for hours before the answer. */
  askedAt?: number;
  tokenType?: string;
  scope?: string;
  isSocialLogin?: boolean;
  user?: Claims;
  /** Seconds since 1970. */
  accessTokenExp?: number;
  /** "no": the driver still has to change the initial password. */
  resetPassword?: PasswordResetFlag;
  ident?: string;
}

export type PasswordResetFlag = 'yes' | 'no';

export interface SignInError {
  name?: string;
  message?: string;
  status?: number;
}

/** A vehicle of the older platform that was linked by its code. */
export interface LinkedVehicle {
  id: number | string;
  code?: string;
  licensePlate?: string;
  sessionId?: string;
  [field: string]: unknown;
}

/** Describes the session that another driver has ended by taking the vehicle. */
export interface ForcedLogoutData {
  SessionId?: string;
  /** A text when it comes from the real-time channel. */
  Date: Date | string;
}

export interface ResetPasswordWebView {
  uri: string;
}

export interface AuthState {
  accessToken?: string;
  /** Seconds since 1970. */
  accessTokenExp?: number;
  idToken?: string;
  vehicle?: LinkedVehicle;
  /** The vehicles linked so far, the latest last; they outlive a sign-out. */
  linkedVehicles: LinkedVehicle[];
  vehicleLinkState: VehicleLinkState;
  user?: Claims;
  auth0Config?: Auth0Config;
  /** The driver who signed out last. */
  previousUser?: Claims;
  loggedInState: AuthenticationState;
  isSocialLogin?: boolean;
  error: SignInError;
  sessionId?: string;
  /** The session whose vehicle another driver has taken, once the app has heard of it. */
  lostSessionId?: string;
  forceLogoutData?: ForcedLogoutData;
  /** Milliseconds since 1970. */
  linkTime?: number;
  isPrivacyPolicy?: boolean;
  resetPassword?: PasswordResetFlag;
  auth0ConfigChangePassword?: readonly UserManagementConfig[];
  userPwd?: string;
  userManagementAuthToken?: string;
  ident?: string;
  showPasswordLoader: boolean;
  changePasswordApiError?: string;
  selectedAppVersion?: AppVersion;
  resetPasswordWebView?: ResetPasswordWebView;
  /** The fleet platform's id of the driver. */
  driverId?: string;
  /** Whether the app is still finding out the driver's platform. */
  showAuthenticationLoader: boolean;
  showForceLogoutAlert: boolean;
  showAppAccessForceLogout: boolean;
  isDriverIdNull: boolean;
  veldorFeaturesConfig?: VeldorFeaturesConfig;
}
