import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { bffTimes } from '@/core/bff/bffTimes';
import { deviceActions } from '@/core/device/state/deviceActions';
import { store } from '@/core/store/store';
import { playDuties, resetDuties } from '@/core/testing/playDuties';
import { setNetworkState } from '@/platform/device/network.node';
import { login } from '../login';
import { initAuth0 } from '../provider/initAuth0';
import { logout } from '../signout/logout';
import type { AuthAction } from '../state/authActions';
import { updateLoginState } from '../state/authActions';
import { post, type SignInServices, startSignInServices } from '../testing/startSignInServices';
import { getAccessToken } from './getAccessToken';
import { clearRefreshToken, getRefreshToken } from './refreshToken';
import { validAccessToken } from './renewSession';

const timeOut = {
  path: '/oauth/token',
  status: 429,
  body: { error: 'access_denied', error_description: 'Request to Webtask exceeded allowed execution time' },
};
const tokens = '/oauth/token';
const unanswered = [
  ['meets a fault of the provider', { status: 503, body: 'Service Unavailable' }],
  ['reaches nobody', { hangUp: 'before' }],
  ['loses its answer', { hangUp: 'after' }],
  ['gets the page of a guest network', { status: 200, text: '<html>Guest network</html>' }],
] as const;

let services: SignInServices;
const auth = () => store.getState().auth;
const lifetime = (seconds: number) => post(`${services.url}/test/tokens`, { lifetime: seconds });
const renewals = () =>
  services.tokenRequests().filter(({ grant_type }) => grant_type === 'refresh_token').length;
const untilRenewalIsAsked = () => vi.waitFor(() => expect(renewals()).toBe(1));

/** Signs in with an access token that has already expired. The next token is valid. */
async function signInExpired(name = 'ben', password = 'Trailers-2024'): Promise<void> {
  await lifetime(-1);
  await store.dispatch(login(`${name}@corvanta.test`, password));
  expect(auth().loggedInState).toBe('log_in_success');
  await lifetime(60);
}

beforeAll(async () => {
  bffTimes.nextTryAfter = 1;
  services = await startSignInServices();
});
beforeEach(() => {
  services.drivers.allowsReuse = false;
  return services.startAnew();
});
afterAll(() => services.stop());

describe('a request with an expired token', () => {
  beforeEach(() => signInExpired());

  it('shares one renewal with all other requests, and the next renewal works too', async () => {
    const expired = auth().accessToken;
    services.switches.answerWith({ path: tokens, delay: 30 });
    const answers = await Promise.all([getAccessToken(), getAccessToken(), store.dispatch(initAuth0())]);
    expect(renewals()).toBe(1);
    expect(answers[0]).toBe(answers[1]);
    expect(auth()).toMatchObject({ accessToken: answers[0], loggedInState: 'log_in_success' });
    expect(answers[0]).not.toBe(expired);

    await lifetime(120);
    await store.dispatch(initAuth0());
    await vi.waitFor(() => expect(auth().accessToken).not.toBe(answers[0]));
    expect(await getAccessToken()).toBe(auth().accessToken);
    expect(renewals()).toBe(2);
  });

  it.each([
    ['the device says so', () => store.dispatch(deviceActions.setConnectionState(false))],
    ['the internet is out of reach', () => setNetworkState({ isConnected: false })],
    ['nobody knows', () => setNetworkState({ isConnected: null })],
  ])('does not renew the token while offline: %s', async (_, goOffline) => {
    goOffline();
    await expect(getAccessToken()).rejects.toThrow('No network');
    expect(renewals()).toBe(0);
    expect(auth().loggedInState).toBe('log_in_success');
  });

  it('keeps the driver’s claims when the provider renews only the access token', async () => {
    const { accessToken, user } = auth();
    services.switches.answerWith({ path: tokens, status: 200, body: { access_token: accessToken } });
    await getAccessToken();
    expect(auth().user).toEqual(user);
  });

  it('asks up to four times when the provider runs out of time', async () => {
    services.switches.answerWith({ ...timeOut, times: 3 });
    expect(await getAccessToken()).toBe(auth().accessToken);
    expect(renewals()).toBe(4);
  });

  it('gives up after the fourth time, and the driver works on', async () => {
    services.switches.answerWith(timeOut);
    await expect(getAccessToken()).rejects.toThrow('refresh token error access_denied');
    expect(renewals()).toBe(4);
    expect(auth().loggedInState).toBe('log_in_success');
  });

  it('uses a valid token that has come in the meantime', async () => {
    const answer = services.switches.holdAnswers(timeOut);
    const token = getAccessToken();
    await untilRenewalIsAsked();
    const payload = { ...auth(), accessToken: 'of-another', accessTokenExp: Date.now() / 1000 + 60 };
    store.dispatch({ type: 'SET_TOKENS', payload } as AuthAction);
    answer();
    expect(await token).toBe('of-another');
    expect(renewals()).toBe(1);
  });

  it('takes a token for expired that comes after the phone has slept for longer than its lifetime', async () => {
    const answer = services.switches.holdAnswers({ path: tokens, times: 1 });
    const token = getAccessToken();
    await untilRenewalIsAsked();
    const morning = Date.now() + 3_600_000;
    const clock = vi.spyOn(Date, 'now').mockImplementation(() => morning);
    answer();
    await token;
    expect(validAccessToken()).toBeUndefined();
    clock.mockRestore();
  });

  it('ends the session when the renewal is refused', async () => {
    services.switches.answerWith({ path: tokens, status: 403, body: { error: 'invalid_grant' } });
    const message = 'refresh token error invalid_grant';
    await expect(getAccessToken()).rejects.toThrow(message);
    expect(auth()).toMatchObject({
      loggedInState: 'refresh_tokens_failed',
      error: { message, status: 403 },
    });
  });

  it.each(unanswered)(
    'fails alone when the renewal %s: the driver works on as without network',
    async (_, rule) => {
      services.drivers.allowsReuse = true;
      services.switches.answerWith({ path: tokens, ...rule, times: 1 });
      await expect(getAccessToken()).rejects.toThrow();
      expect(auth()).toMatchObject({ loggedInState: 'log_in_success', error: {} });
      expect(await getAccessToken()).toBe(auth().accessToken);
    },
  );

  it('ends the session when there is nothing to renew it with', async () => {
    await clearRefreshToken();
    await expect(getAccessToken()).rejects.toThrow('No refresh token found in secure storage');
    expect(auth().loggedInState).toBe('refresh_tokens_failed');
  });

  it('ends the session of a driver who may not use the app any more', async () => {
    await post(`${services.url}/test/driver`, { username: 'ben@corvanta.test', features: [] });
    const { email } = auth().user ?? {};
    const requests = await Promise.allSettled([getAccessToken(), getAccessToken()]);
    expect(requests.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
    await vi.waitFor(() => expect(auth().loggedInState).toBe('logged_out'));
    expect(auth()).toMatchObject({ showAppAccessForceLogout: true, previousUser: { email } });
    expect(await getRefreshToken()).toBeUndefined();
  });
});

it('the shift of a driver who may not use the app any more is ended before his session', async () => {
  const registered: unknown[] = [];
  playDuties({
    sendRegistration: (actionId) => async () => void registered.push([actionId, auth().vehicle?.id]),
  });
  await signInExpired();
  store.dispatch({ type: 'LINK_VEHICLE', payload: { id: 712, sessionId: 's-1' } } satisfies AuthAction);
  await post(`${services.url}/test/driver`, { username: 'ben@corvanta.test', features: [] });
  await expect(getAccessToken()).rejects.toThrow();
  await vi.waitFor(() => expect(auth().loggedInState).toBe('logged_out'));
  expect(registered).toEqual([[FixedActionId.End, 712]]);
  expect(auth().showAppAccessForceLogout).toBe(true);
  resetDuties();
});

describe('a sign-out while a renewal is under way', () => {
  beforeEach(() => signInExpired());

  it.each([
    ['succeeds', {}],
    ['is refused', { status: 403 }],
    ['loses its answer', { hangUp: 'after' }],
  ] as const)('is not undone when the renewal %s', async (_, rule) => {
    for (const signOutAfter of [() => wait(0), untilRenewalIsAsked]) {
      await services.startAnew();
      await signInExpired();
      const answer = services.switches.holdAnswers({ path: tokens, ...rule });
      const outcomes = Promise.allSettled([getAccessToken(), store.dispatch(initAuth0())]);
      await signOutAfter();
      await store.dispatch(logout(true));
      answer();
      await outcomes;
      await wait(50);
      expect(auth()).toMatchObject({ loggedInState: 'logged_out', user: undefined, accessToken: undefined });
      expect(await getRefreshToken()).toBeUndefined();
    }
  });

  it('continues when a request finds that the refresh token is removed', async () => {
    store.dispatch({ type: 'BEGIN_LOGOUT' } satisfies AuthAction);
    await clearRefreshToken();
    await expect(getAccessToken()).rejects.toThrow('No refresh token found in secure storage');
    expect(auth().loggedInState).toBe('begin_logout');
  });

  it('keeps the late tokens from the next driver', async () => {
    const answer = services.switches.holdAnswers({ path: tokens, times: 1 });
    const late = getAccessToken();
    await untilRenewalIsAsked();
    await store.dispatch(logout(true));
    await store.dispatch(login('anna@corvanta.test', 'Trucks-2024'));
    const refreshToken = await getRefreshToken();
    answer();
    expect(await late).toBeTruthy();
    expect(auth().user?.email).toBe('anna@corvanta.test');
    expect(await getRefreshToken()).toBe(refreshToken);
    expect(refreshToken).toBeTruthy();
  });
});

it('a token that the backend refuses is renewed although it looks valid, but not the one after it', async () => {
  await store.dispatch(login('ben@corvanta.test', 'Trailers-2024'));
  const refused = await getAccessToken();
  await lifetime(120);
  services.switches.answerWith({ path: tokens, status: 503, times: 1 });
  await expect(getAccessToken(refused)).rejects.toThrow('refresh token error');
  expect(auth().loggedInState).toBe('log_in_success');

  const replacement = await getAccessToken(refused);
  expect(replacement).not.toBe(refused);
  expect(await getAccessToken(replacement)).toBe(replacement);
  expect(renewals()).toBe(2);
});

describe('the start of the app', () => {
  beforeEach(() => signInExpired());
  const start = async () => {
    await store.dispatch(initAuth0());
    await wait(40);
  };

  it.each(['logged_out', 'logging_in', 'log_in_failed'] as const)(
    'signs nobody in who is %s',
    async (state) => {
      store.dispatch(updateLoginState(state));
      await start();
      expect(auth().loggedInState).toBe(state);
      expect(renewals()).toBe(0);
    },
  );

  it('keeps a session without a refresh token, and one without network', async () => {
    setNetworkState({ isConnected: false });
    store.dispatch(deviceActions.setConnectionState(false));
    await start();
    expect(auth().auth0Config?.clientId).toBe('corvanta-local');

    await services.startAnew();
    store.dispatch({ type: 'SET_TOKENS', payload: { accessToken: 'restored' } } satisfies AuthAction);
    await start();
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', accessToken: 'restored' });
    expect(renewals()).toBe(0);
  });

  it.each(unanswered)('keeps the session when its renewal %s, and tries again later', async (_, rule) => {
    services.drivers.allowsReuse = true;
    const accessToken = await getAccessToken();
    const before = renewals();
    await lifetime(120);
    services.switches.answerWith({ path: tokens, ...rule, times: 2 });
    await store.dispatch(initAuth0());
    await vi.waitFor(() => expect(renewals()).toBe(before + 3));
    await vi.waitFor(() => expect(auth().accessToken).not.toBe(accessToken));
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', error: {} });
  });

  it('ends the session when its renewal is refused, although the access token still holds', async () => {
    await getAccessToken();
    services.switches.answerWith({ path: tokens, status: 403, body: { error: 'invalid_grant' } });
    await store.dispatch(initAuth0());
    await vi.waitFor(() => expect(auth().loggedInState).toBe('refresh_tokens_failed'));
  });

  it('shows that the app access was revoked', async () => {
    await post(`${services.url}/test/driver`, { username: 'ben@corvanta.test', features: [] });
    await store.dispatch(initAuth0());
    await vi.waitFor(() => expect(auth().loggedInState).toBe('logged_out'));
    expect(auth().showAppAccessForceLogout).toBe(true);
  });
});
