import type { UnknownAction } from 'redux';

export interface AuthState {
  loggedInState: string;
  user?: Record<string, unknown>;
  accessToken?: string;
  idToken?: string;
  userPwd?: string;
  userManagementAuthToken?: string;
  selectedAppVersion?: 'v1' | 'v2';
  /** The back office's id of the driver. */
  driverId?: string | number;
  vehicle?: { id: string | number; [field: string]: unknown };
  vehicleLinkState: string;
}

export const authStartState: AuthState = { loggedInState: 'logged_out', vehicleLinkState: 'not_linked' };

export function authReducer(
  state: AuthState | undefined = authStartState,
  _action: UnknownAction,
): AuthState {
  return state;
}
