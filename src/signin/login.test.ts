import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { playDuties } from '@/core/testing/playDuties';
import * as browser from '@/platform/otherapps/authorizationBrowser';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { getSecret } from '@/platform/storage/secureStore.node';
import { linkVehicleActions } from '@/vehiclelink/state/linkVehicleActions';
import { login } from './login';
import { changePasswordAuthentication } from './password/changePasswordAuthentication';
import { resetPasswordLink } from './password/resetPasswordLink';
import { validatePassword } from './password/validatePassword';
import { initAuth0 } from './provider/initAuth0';
import type { AuthState } from './signInTypes';
import { logout } from './signout/logout';
import { socialLogin } from './socialLogin';
import { updateLoginState } from './state/authActions';
import { post, type SignInServices, startSignInServices } from './testing/startSignInServices';
import { getRefreshToken } from './tokens/refreshToken';
import { updateSelectedAppVersion } from './updateSelectedAppVersion';

const { logLines } = vi.hoisted(() => ({ logLines: [] as string[] }));
vi.mock('@/core/logging/customFileTransport', () => ({
  customFileTransportAsync: async (line: string) => logLines.push(line),
  leaveCurrentFiles: async () => {},
}));

let services: SignInServices;
const auth = () => store.getState().auth;
const signIn = (name: string, password: string) => store.dispatch(login(`${name}@corvanta.test`, password));
const realms = () => services.tokenRequests().map(({ realm }) => realm);
const changeDriver = (name: string, changes: object) =>
  post(`${services.url}/test/driver`, { username: `${name}@corvanta.test`, ...changes });

beforeAll(async () => {
  services = await startSignInServices();
});
beforeEach(async () => {
  await services.startAnew();
  await keyValueStore.clear();
});
afterAll(() => services.stop());

const fleet = 'UM-quillon';
const older = 'MyMorvestaUserSync';

describe('signing in', () => {
  it('signs a driver of the older platform in there, without a choice of the platform', async () => {
    // A screen shows the state when all has changed that changes at once.
    const shown: AuthState[] = [];
    const stop = store.subscribe(() => queueMicrotask(() => shown.push(auth())));
    await signIn('anna', 'Trucks-2024');
    stop();
    expect(shown.find((one) => one.accessToken && !one.selectedAppVersion)).toBeUndefined();
    expect(realms()).toEqual([fleet, older]);
    expect(auth()).toMatchObject({
      loggedInState: 'log_in_success',
      selectedAppVersion: 'v1',
      showAuthenticationLoader: false,
      user: { name: 'Anna de Wit' },
    });
    expect(await getSecret('appVersion')).toBe('v1');
    expect(await getRefreshToken()).toBe('rt-1');
    expect(Number(await keyValueStore.getItem('LoginTimestamp'))).toBeCloseTo(Date.now(), -4);
  });

  it('does not call the password wrong when only a gateway has answered for the fleet platform', async () => {
    const page = { path: '/oauth/token', status: 200, text: '<html>Guest network</html>', times: 1 };
    services.switches.answerWith(page);
    await signIn('ben', 'Trailers-2024');
    expect(auth()).toMatchObject({ loggedInState: 'log_in_failed', error: { name: 'no_answer' } });
    await signIn('ben', 'Trailers-2024');
    expect(auth().loggedInState).toBe('log_in_success');
  });

  it('leaves the platform open for a driver of the fleet platform until his status is known', async () => {
    const folders: string[] = [];
    playDuties({
      createDownloadFolder: async (userId) => {
        folders.push(userId);
        throw new Error('The disk is full');
      },
    });
    await signIn('ben', 'Trailers-2024');
    expect(realms()).toEqual([fleet]);
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', showAuthenticationLoader: true });
    expect(auth().selectedAppVersion).toBeUndefined();
    expect(folders).toEqual(['usr-2002']);
    expect(await keyValueStore.getItem('userId')).toBe('usr-2002');
    const { company, config, linkVehicleReducer } = store.getState();
    expect(company.selectedCompany).toMatchObject({
      companyId: 'org-1',
      setScheduledTripAccess: 'Available',
    });
    expect(config.features.ecoReporting).toBe('Available');
    expect(linkVehicleReducer.recentDriverStatus?.timeStamp).toBeGreaterThan(0);
  });

  it('shows no loader again when the platform is chosen before the download folder is made', async () => {
    playDuties({
      createDownloadFolder: async () => {
        store.dispatch({ type: 'SELECTED_APP_VERSION', payload: 'v2' });
      },
    });
    await signIn('ben', 'Trailers-2024');
    expect(auth()).toMatchObject({ selectedAppVersion: 'v2', showAuthenticationLoader: false });
  });

  it('keeps the vehicle of a broken-off session for its own driver only', async () => {
    const vehicle = () => store.getState().linkVehicleReducer.selectedVehicle;
    await signIn('ben', 'Trailers-2024');
    store.dispatch(linkVehicleActions.updateVehicleData({ assetId: 'a-102' }));
    store.dispatch(updateLoginState('logged_out'));
    await signIn('ben', 'Trailers-2024');
    expect(vehicle()).toEqual({ assetId: 'a-102' });

    store.dispatch(updateLoginState('logged_out'));
    await changeDriver('carla', { resetPassword: 'no' });
    await signIn('carla', 'Tankers-2024');
    expect(vehicle()).toBe('');
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', user: { email: 'carla@corvanta.test' } });
    expect(store.getState().company.selectedCompany.companyId).toBe('org-1');
  });

  it('does not give that vehicle to a driver who signs in with an account of another service', async () => {
    await signIn('ben', 'Trailers-2024');
    store.dispatch(linkVehicleActions.updateVehicleData({ assetId: 'a-102' }));
    store.dispatch(updateLoginState('logged_out'));
    vi.spyOn(browser, 'openAuthorizationPage').mockImplementation(async (address) => {
      return `corvanta://signin?code=c&state=${new URL(address).searchParams.get('state')}`;
    });
    const token = `a.${btoa(JSON.stringify({ sub: 'google|7' }))}.x`;
    const body = { access_token: token, id_token: token, refresh_token: 'rt' };
    services.switches.answerWith({ path: '/oauth/token', status: 200, body });
    await store.dispatch(socialLogin('google-oauth2'));
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', user: { sub: 'google|7' } });
    expect(store.getState().linkVehicleReducer.selectedVehicle).toBe('');
  });

  it('stores no user id for a driver whom both platforms know', async () => {
    await signIn('carla', 'Tankers-2024');
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', showAuthenticationLoader: true });
    expect(await keyValueStore.getItem('userId')).toBeUndefined();
  });

  it.each([
    ['a wrong password', 'ben', 'wrong', {}, { name: 'invalid_grant', status: 403 }, [fleet, older]],
    ['no access to the app', 'emma', 'Coaches-2024', {}, { name: 'no_driver_app_access' }, [fleet]],
    [
      'a provider that is away',
      'ben',
      'Trailers-2024',
      { hangUp: 'before' },
      { status: undefined },
      [fleet, older],
    ],
  ] as const)('fails with %s and leaves nothing behind', async (_, name, password, rule, error, tried) => {
    if ('hangUp' in rule) services.switches.answerWith(rule);
    await signIn(name, password);
    expect(auth()).toMatchObject({ loggedInState: 'log_in_failed', error });
    expect(auth().accessToken).toBeUndefined();
    expect(await getRefreshToken()).toBeUndefined();
    expect(realms()).toEqual(tried);
  });

  it('keeps saying that the access is missing when the older platform refuses too', async () => {
    await changeDriver('emma', { backOfficeId: '1005', features: [] });
    services.switches.answerWith({ path: '/oauth/token', times: 1, delay: 1 });
    services.switches.answerWith({ path: '/oauth/token', status: 403, body: { error: 'invalid_grant' } });
    await signIn('emma', 'Coaches-2024');
    expect(auth()).toMatchObject({ loggedInState: 'log_in_failed', error: { name: 'no_driver_app_access' } });
    expect(realms()).toEqual([fleet, older]);
  });

  it('fails without a chosen environment, and uses the production realm in production', async () => {
    await services.startAnew({ auth0Config: undefined });
    await signIn('ben', 'Trailers-2024');
    expect(auth().loggedInState).toBe('log_in_failed');

    await services.startAnew({ name: 'Production EU' });
    await signIn('anna', 'wrong');
    expect(realms()).toEqual([fleet, 'MyMorvestaUserSyncProdB']);
  });
});

it('signs a driver out again who has no id on the chosen platform', async () => {
  await signIn('anna', 'Trucks-2024');
  const claims = { [userTokenClaims.mymorvesta]: { userId: '1' }, [userTokenClaims.dovra]: {} };
  expect(updateSelectedAppVersion('v1', claims)).toEqual({ type: 'SELECTED_APP_VERSION' });
  await vi.waitFor(() => expect(auth()).toMatchObject({ loggedInState: 'logged_out', isDriverIdNull: true }));

  updateSelectedAppVersion();
  await vi.waitFor(async () => expect(await getSecret('appVersion')).toBe(''));
});

describe('a password that must be changed', () => {
  it('is changed by a driver of the older platform', async () => {
    await signIn('dirk', 'Welcome-2024');
    expect(services.tokenRequests().at(-1)).toEqual({
      username: 'dirk@corvanta.test',
      password: 'Welcome-2024',
      realm: older,
      audience: 'corvanta-accounts',
      client_id: 'local-um0',
      client_secret: 'local',
      grant_type: 'http://auth0.com/oauth/grant-type/password-realm',
    });
    expect(auth()).toMatchObject({ selectedAppVersion: 'v1', resetPassword: 'no', userPwd: 'Welcome-2024' });
    expect(Number(await keyValueStore.getItem('LoginTimestamp'))).toBeCloseTo(Date.now(), -4);

    expect(await store.dispatch(changePasswordAuthentication('short'))).toBe(false);
    expect(auth()).toMatchObject({ resetPassword: 'no', changePasswordApiError: 'The password is too weak' });
    expect(await keyValueStore.getItem('reset_Password')).toBe('no');

    services.switches.answerWith({ path: '/um', times: 1, hangUp: 'before' });
    expect(await store.dispatch(changePasswordAuthentication('Unloading-1!'))).toBe(false);
    expect(auth().changePasswordApiError).toContain('Check your connection');

    expect(await store.dispatch(changePasswordAuthentication('Unloading-1!'))).toBe(true);
    expect(auth()).toMatchObject({ resetPassword: 'yes', showPasswordLoader: false });
    expect(await keyValueStore.getItem('reset_Password')).toBe('yes');
  });

  it('leads back to the sign-in when the token for the change has expired', async () => {
    await signIn('dirk', 'Welcome-2024');
    const expired = {
      type: 'USER_MANAGEMENT_AUTH_TOKEN',
      authToken: 'of-yesterday',
      payload: 'Welcome-2024',
    };
    store.dispatch(expired);
    expect(await store.dispatch(changePasswordAuthentication('Unloading-1!'))).toBe(false);
    expect(auth()).toMatchObject({ loggedInState: 'logged_out', error: { name: 'sign_in_not_renewed' } });

    await signIn('dirk', 'Welcome-2024');
    expect(await store.dispatch(changePasswordAuthentication('Unloading-1!'))).toBe(true);
  });

  it('is not asked for again after a renewal that says nothing about the driver', async () => {
    await signIn('dirk', 'Welcome-2024');
    await store.dispatch(changePasswordAuthentication('Unloading-1!'));
    services.switches.answerWith({ path: '/oauth/token', status: 200, body: { access_token: 'a.e30.x' } });
    await store.dispatch(initAuth0());
    await vi.waitFor(() => expect(auth().accessToken).toBe('a.e30.x'));
    expect(auth().resetPassword).toBe('yes');
  });

  it('is not asked of the next driver, whose account says nothing about it', async () => {
    await signIn('dirk', 'Welcome-2024');
    await store.dispatch(logout(true));
    const claims = { sub: 'auth0|jan', [userTokenClaims.dovra]: { driverId: '88' } };
    const token = `a.${btoa(JSON.stringify(claims))}.x`;
    const body = { access_token: token, id_token: token };
    services.switches.answerWith({ path: '/oauth/token', status: 200, body });
    await signIn('jan', 'Trucks-2024');
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', resetPassword: 'yes' });
    expect(await keyValueStore.getItem('reset_Password')).toBe('yes');
  });

  it('is changed by a driver of the fleet platform as well', async () => {
    await changeDriver('ben', { resetPassword: 'no' });
    await signIn('ben', 'Trailers-2024');
    expect(services.tokenRequests().at(-1)).toMatchObject({ client_id: 'local-um1', realm: fleet });
    expect(await store.dispatch(changePasswordAuthentication('Unloading-1!'))).toBe(true);
    expect(services.switches.arrived.at(-1)).toMatchObject({
      method: 'PUT',
      body: { password: 'Unloading-1!', connection: fleet },
    });
  });

  it('lets nobody sign in when it cannot be changed', async () => {
    await changeDriver('ben', { resetPassword: 'no' });
    await services.startAnew({ auth0ConfigChangePassword: undefined });
    await changeDriver('ben', { resetPassword: 'no' });
    await signIn('ben', 'Trailers-2024');
    expect(auth().loggedInState).toBe('log_in_failed');
    expect(await getRefreshToken()).toBeUndefined();
  });

  it('goes to the account of the driver whatever characters the e-mail address holds', async () => {
    await signIn('dirk', 'Welcome-2024');
    const user = { ...auth().user, email: 'd/i?r#k%2e+1@corvanta.test' };
    store.dispatch({ type: 'SET_TOKENS', payload: { accessToken: 'abc', user } });
    await store.dispatch(changePasswordAuthentication('Unloading-1!'));
    expect(services.switches.arrived.at(-1)?.url).toBe('/um/users/d%2Fi%3Fr%23k%252e+1@corvanta.test/');
  });
});

describe('a new password from the settings', () => {
  const validation = () => store.getState().setting.validatePasswordStatus;

  it('needs the present one', async () => {
    await signIn('ben', 'Trailers-2024');
    await store.dispatch(validatePassword('wrong'));
    expect(validation()).toBe('fail');
    expect(auth().resetPassword).toBe('yes');

    await store.dispatch(validatePassword('Trailers-2024'));
    expect(validation()).toBe('success');
    expect(auth().resetPassword).toBe('no');
    expect(auth().userManagementAuthToken).toBe('um-ben@corvanta.test');

    // A renewal of the tokens does not close the page on which the driver types the new password.
    const { accessTokenExp } = auth();
    await store.dispatch(initAuth0());
    await vi.waitFor(() => expect(auth().accessTokenExp).not.toBe(accessTokenExp));
    expect(auth().resetPassword).toBe('no');
  });

  it.each([{ hangUp: 'before' }, { status: 503 }] as const)(
    'is not called wrong when nobody could check it: %o',
    async (trouble) => {
      await signIn('ben', 'Trailers-2024');
      services.switches.answerWith({ path: '/oauth/token', ...trouble });
      await store.dispatch(validatePassword('Trailers-2024'));
      expect(validation()).toBe('noAnswer');
    },
  );

  it.each([
    { hangUp: 'before' },
    { status: 429 },
    { status: 403, body: { error: 'access_denied' } },
  ] as const)('leaves the driver signed in when the change cannot be prepared: %o', async (trouble) => {
    await signIn('ben', 'Trailers-2024');
    services.switches.answerWith({ path: '/oauth/token', times: 1, delay: 1 });
    services.switches.answerWith({ path: '/oauth/token', ...trouble });
    await store.dispatch(validatePassword('Trailers-2024'));
    expect(validation()).toBe('noAnswer');
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', resetPassword: 'yes' });
  });

  it.each([
    [401, { message: 'Unauthorized' }, 'Unauthorized'],
    [400, { error: 'policy' }, 'Your new password is not saved. Check your connection, then try again.'],
  ])(
    'leaves the driver signed in when it is refused with %i, and tells him why',
    async (status, body, text) => {
      await signIn('ben', 'Trailers-2024');
      await store.dispatch(validatePassword('Trailers-2024'));
      services.switches.answerWith({ path: '/um', status, body });
      expect(await store.dispatch(changePasswordAuthentication('Unloading-1!'))).toBe(false);
      expect(auth()).toMatchObject({ loggedInState: 'log_in_success', changePasswordApiError: text });
    },
  );
});

it('says whether the mail with the reset link is on its way', async () => {
  await signIn('ben', 'wrong');
  const rules = [{}, { status: 429 }, { hangUp: 'before' }] as const;
  const outcomes = [];
  for (const rule of rules) {
    services.switches.answerNormally();
    services.switches.answerWith(rule);
    outcomes.push(await store.dispatch(resetPasswordLink('ben@corvanta.test')));
  }
  expect(outcomes).toEqual([true, false, undefined]);
});

it('the log of a sign-in holds no password, no token and no e-mail address', async () => {
  logger.init();
  await signIn('dirk', 'wrong-secret');
  await signIn('dirk', 'Welcome-2024');
  const { accessToken, idToken, userManagementAuthToken } = auth();
  await store.dispatch(initAuth0());
  await vi.waitFor(() => expect(logLines.join()).toContain('Auth0TokenManager | Token Renewal Successful'));
  await store.dispatch(changePasswordAuthentication('Unloading-1!'));
  await store.dispatch(validatePassword('Trailers-2024'));
  const log = logLines.join('\n');
  expect(log).toContain('Auth0Actions | login failed with reason:');
  const typed = ['dirk@', 'wrong-secret', 'Welcome-2024', 'Unloading-1!', 'Trailers-2024'];
  for (const secret of [...typed, accessToken, idToken, userManagementAuthToken, 'rt-1', 'rt-2']) {
    expect(secret).toBeTruthy();
    expect(log).not.toContain(secret);
  }
});
