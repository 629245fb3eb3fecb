import { describe, expect, it } from 'vitest';
import type { AuthState, LinkedVehicle } from '../signInTypes';
import { driverClaims } from '../testing/driverClaims';
import type { AuthAction } from './authActions';
import {
  clearAuthErrors,
  auth0ActionTypes as types,
  updateChangePasswordState,
  updateLoginState,
} from './authActions';
import { authReducer, authStartState } from './authReducer';

const run = (state: AuthState, ...actions: AuthAction[]) => actions.reduce(authReducer, state);
const tokens = { accessToken: 'at', accessTokenExp: 4102444800, idToken: 'it', user: driverClaims.v1 };
const truck: LinkedVehicle = { id: 712, code: '123', sessionId: 's-9' };
const van: LinkedVehicle = { id: 34, code: '456', sessionId: 's-10' };

describe('the session', () => {
  it('is signed in with new tokens, unless another driver has ended it', () => {
    const failed = run(
      authStartState,
      { type: types.loginFailed, payload: { name: 'invalid_grant' } },
      { type: types.beginLogout },
    );
    const signedIn = run(failed, { type: types.setTokens, payload: { ...tokens, resetPassword: 'no' } });
    expect(signedIn).toMatchObject({ ...tokens, loggedInState: 'log_in_success', resetPassword: 'no' });
    expect(signedIn.error).toEqual({});

    const ended = run(
      signedIn,
      { type: types.setForceLogoutData, payload: { forceLogoutData: { SessionId: 's-9', Date: 'now' } } },
      { type: types.setTokens, payload: { ...tokens, accessToken: 'newer' } },
    );
    expect(ended).toMatchObject({ loggedInState: 'force_logout', accessToken: 'newer', resetPassword: 'no' });
  });

  it('knows the present password only while the driver chooses a new one', () => {
    const choosing = run(
      authStartState,
      { type: types.userManagementAuthToken, authToken: 'um', payload: 'secret' },
      updateChangePasswordState('no'),
    );
    expect(choosing.userPwd).toBe('secret');
    const { userPwd, userManagementAuthToken } = run(choosing, updateChangePasswordState('yes'));
    expect([userPwd, userManagementAuthToken]).toEqual([undefined, undefined]);
  });

  it('keeps at sign-out only what the next driver may see', () => {
    const before = run(
      authStartState,
      {
        type: types.initAuth0,
        payload: { auth0Config: { domain: 'd', clientId: 'c', audience: 'a', scope: 's' } },
      },
      { type: types.setTokens, payload: { ...tokens, resetPassword: 'no', ident: 'acc-88' } },
      { type: types.userManagementAuthToken, authToken: 'um', payload: 'secret' },
      { type: types.linkVehicle, payload: truck },
      { type: types.selectedAppVersion, payload: 'v1' },
      { type: types.privacyPolicy, payload: true },
      clearAuthErrors(true),
    );
    const after = run(before, { type: types.logout });
    const kept = Object.fromEntries(Object.entries(after).filter(([, value]) => value !== undefined));
    expect(kept).toEqual({
      ...authStartState,
      previousUser: driverClaims.v1,
      linkedVehicles: [truck],
      auth0Config: before.auth0Config,
      isPrivacyPolicy: true,
      resetPassword: 'no',
      showForceLogoutAlert: true,
      showAppAccessForceLogout: true,
      isDriverIdNull: true,
      veldorFeaturesConfig: expect.objectContaining({ activities: 'NotAvailable' }),
    });
  });

  it('remembers each linked vehicle once, the latest last', () => {
    const link = (payload: LinkedVehicle): AuthAction => ({ type: types.linkVehicle, payload });
    const state = run(authStartState, link(truck), link(van), link({ ...truck, sessionId: undefined }));
    expect(state.linkedVehicles.map(({ id }) => id)).toEqual([34, 712]);
    expect(state).toMatchObject({ vehicleLinkState: 'not_linked', vehicle: { id: 712 } });
    expect(state.linkTime).toBeGreaterThan(0);
    expect(run(state, { type: types.removeVehicle, payload: van }).linkedVehicles).toHaveLength(1);
  });

  it('forgets the last error only when it is back in the state "logged_out"', () => {
    const failed = run(authStartState, {
      type: types.refreshTokensFailed,
      payload: Object.assign(new Error('Timeout'), { status: 504 }),
    });
    expect(failed).toMatchObject({ loggedInState: 'refresh_tokens_failed', resetPassword: 'yes' });
    expect(JSON.parse(JSON.stringify(failed.error))).toEqual({
      name: 'Error',
      message: 'Timeout',
      status: 504,
    });
    expect(run(failed, updateLoginState('logging_in')).error).toEqual(failed.error);
    expect(run(failed, updateLoginState('logged_out')).error).toEqual({});
  });

  it('shows why a vehicle was refused', () => {
    const refused = run(authStartState, {
      type: types.updateLinkVehicleStatus,
      payload: { state: 'linkingError', error: { message: 'Vehicle not found' } },
    });
    expect(refused).toMatchObject({
      vehicleLinkState: 'linkingError',
      error: { message: 'Vehicle not found' },
    });
  });
});
