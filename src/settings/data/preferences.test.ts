import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import { bffTimes } from '@/core/bff/bffTimes';
import { startConnectedServices } from '@/core/bff/testing/startConnectedServices';
import { deviceActions } from '@/core/device/state/deviceActions';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { store } from '@/core/store/store';
import { shownDialogs } from '@/platform/screen/dialogs.node';
import { requestBody } from '@/servicetimes/state/requestBody';
import serviceTimesActions from '@/servicetimes/state/serviceTimesActions';
import type { Claims } from '@/signin/signInTypes';
import type { AuthAction } from '@/signin/state/authActions';
import { updateIsDriverIdNull } from '@/signin/state/authActions';
import { driverClaims } from '@/signin/testing/driverClaims';
import type { RunningServices } from '~/services/startServices';
import {
  chooseFleetLanguage,
  requestPreferences,
  sendPreferences,
  withNewestPreferences,
} from '../preferenceRequests';
import type { DriverPreferences } from './DriverPreferences';
import { SettingReceiver } from './SettingReceiver';
import { settingSender } from './settingSender';

const address = '/v2/api/preferences/';
const { driverPreferences } = requestBody;
const { drivingTimes, restingTimes } = driverPreferences.serviceTimesDashboard;

let services: RunningServices;
const auth = () => store.getState().auth;
const act = (action: AuthAction) => store.dispatch(action);
const arrived = () => services.switches.arrived.map(({ method, url, body }) => ({ method, url, body }));
const answerWith = (status: number, body: object, times?: number) =>
  services.switches.answerWith({ path: address, status, body, times });
const settled = () => vi.waitFor(() => expect(services.switches.arrived.at(-1)?.answered).toBe(true));

async function fetchPreferences(): Promise<void> {
  const sent = vi.spyOn(BFFClient, 'sendMessage');
  await settingSender('GET_SETTING_CONFIGURATION');
  await Promise.allSettled(sent.mock.results.map(({ value }) => value));
  sent.mockRestore();
}

function signIn(user: Claims): void {
  act({ type: 'UPDATE_LOGIN_STATE', payload: { state: 'logging_in' } });
  act({ type: 'SET_AUTHENTICATION_LOADER', payload: true });
  act({ type: 'SET_TOKENS', payload: { accessToken: 'abc', user } });
}

beforeAll(async () => {
  services = await startConnectedServices({
    store,
    receiver: new SettingReceiver(),
    queued: 'UPDATE_LANGUAGE',
  });
  BFFClient.completeBodiesOf('UPDATE_LANGUAGE', withNewestPreferences);
});
afterAll(() => services.stop());

beforeEach(() => {
  services.switches.reset();
  act({ type: 'LOGOUT' });
  store.dispatch(updateIsDriverIdNull(false));
  signIn(driverClaims.v2);
});

describe('the preferences of a driver who signs in', () => {
  it('bring the language, the dashboard and the driver id, and then the vehicle is asked for', async () => {
    const answer = {
      driverId: 'drv-7',
      organizationId: 'org-1',
      driverPreferences: {
        profile: { driverLanguage: 'da' },
        showServiceTimes: { showService: true },
        serviceTimesDashboard: {
          drivingTimes: { ...drivingTimes, dailyDrivingTimes: true },
          restingTimes: { ...restingTimes, week2Resting: true },
        },
      },
    };
    answerWith(200, answer);
    await fetchPreferences();
    await vi.waitFor(() => expect(arrived()).toHaveLength(2));
    const { config, serviceTimesData, language } = store.getState();
    expect(auth().driverId).toBe('drv-7');
    expect(language).toMatchObject({ language: 'da', activeLanguage: 'Danish' });
    expect(config.atWork.serviceTimes).toBe('AvailableWithPopup');
    expect(serviceTimesData).toMatchObject({
      preferenceRequestContent: answer,
      dashboardScreenContent: ['dailyDrivingTime', 'weeklyRestingTimeMinus2'],
    });
    expect(Object.values(config.serviceTimes.dashboard)).toHaveLength(15);
    expect(config.serviceTimes.dashboard).toMatchObject({
      dailyDrivingTime: 'Available',
      drivingTime: 'NotAvailable',
    });
    expect(services.switches.arrived[1]).toMatchObject({
      url: '/v2/api/driverStatus/',
      body: { driverId: 'drv-7' },
      headers: { 'accept-language': 'da' },
    });

    // Without a sign-in under way, the vehicle is not asked for again.
    act({ type: 'SET_AUTHENTICATION_LOADER', payload: false });
    await fetchPreferences();
    expect(arrived().filter(({ url }) => url === '/v2/api/driverStatus/')).toHaveLength(1);
  });

  it.each([undefined, 'tlh'])('leave the language as it is when theirs is %s', async (driverLanguage) => {
    onLanguageSelected({ key: 'nl', label: 'Dutch' });
    const dialogs = shownDialogs.length;
    const body = { ...driverPreferences, profile: { driverLanguage } };
    answerWith(200, { driverId: 'drv-7', driverPreferences: body });
    await fetchPreferences();
    expect(auth().driverId).toBe('drv-7');
    expect(store.getState().language.language).toBe('nl');
    expect(shownDialogs).toHaveLength(dialogs);
  });

  it.each([
    ['lack a driver id', 200, {}],
    ['are refused', 404, { message: 'Unknown' }],
    ['cannot be had', 502, {}],
    ['fail', 500, {}],
  ])('that %s sign out a driver who has only the fleet platform', async (_, status, body) => {
    answerWith(status, body);
    // The driver is sent to his administrator only if the backend itself has answered.
    const isDriverIdNull = status < 500;
    const error = isDriverIdNull ? {} : { name: 'backend_without_answer' };
    await fetchPreferences();
    await vi.waitFor(() => expect(auth()).toMatchObject({ loggedInState: 'logged_out', error }));
    expect(auth()).toMatchObject({ isDriverIdNull, selectedAppVersion: undefined });

    signIn(driverClaims.both);
    await fetchPreferences();
    expect(auth()).toMatchObject({
      loggedInState: 'log_in_success',
      isDriverIdNull,
      showAuthenticationLoader: false,
    });
  });

  it.each<[what: string, answer: { driverId: string | number; driverPreferences?: object }]>([
    ['nothing but his id', { driverId: 'drv-7' }],
    ['an id that is a number', { driverId: 7 }],
    ['no service times', { driverId: 'drv-7', driverPreferences: { profile: { driverLanguage: 'da' } } }],
    ['no dashboard', { driverId: 'drv-7', driverPreferences: { showServiceTimes: null } }],
    [
      'a language that is no text',
      { driverId: 'drv-7', driverPreferences: { profile: { driverLanguage: {} } } },
    ],
  ])('of a new driver with %s are completed, and he goes on', async (_, answer) => {
    answerWith(200, answer);
    await fetchPreferences();
    await vi.waitFor(() => expect(arrived().at(-1)?.url).toBe('/v2/api/driverStatus/'));
    expect(auth().driverId).toBe(String(answer.driverId));
    const { preferenceRequestContent } = store.getState().serviceTimesData;
    expect(preferenceRequestContent.driverPreferences).toMatchObject({
      showServiceTimes: { showService: false },
      serviceTimesDashboard: { drivingTimes, restingTimes },
    });
    expect(typeof preferenceRequestContent.driverPreferences.profile?.driverLanguage).not.toBe('object');
  });

  it('that are the page of a gateway count as no answer', async () => {
    services.switches.answerWith({ path: address, status: 200, text: '<html>Please sign in</html>' });
    await fetchPreferences();
    const error = { name: 'backend_without_answer' };
    await vi.waitFor(() => expect(auth()).toMatchObject({ loggedInState: 'logged_out', error }));
  });

  it('let the driver go on when the request for his vehicle gets no answer', async () => {
    answerWith(200, { driverId: 'drv-7', driverPreferences });
    services.switches.answerWith({ path: '/v2/api/driverStatus/', hangUp: 'before' });
    await fetchPreferences();
    await vi.waitFor(() => expect(auth().selectedAppVersion).toBe('v2'));
    expect(auth().showAuthenticationLoader).toBe(false);
  });

  it('are asked for when requests can go out again', async () => {
    answerWith(200, { driverId: 'drv-7', driverPreferences });
    const isReady = vi.spyOn(BFFClient, 'isBffClientReady').mockReturnValue(false);
    const asked = requestPreferences();
    await new Promise((resolve) => setTimeout(resolve, 150));
    expect(arrived()).toEqual([]);
    isReady.mockRestore();
    await asked;
    await vi.waitFor(() => expect(auth().driverId).toBe('drv-7'));
  });

  it('that fail after another request brought the driver id change nothing', async () => {
    services.switches.answerWith({ path: address, status: 502, body: {}, delay: 40, times: 3 });
    const slow = fetchPreferences();
    act({ type: 'SET_DRIVER_ID', payload: 'drv-501' });
    await slow;
    expect(auth()).toMatchObject({
      driverId: 'drv-501',
      loggedInState: 'log_in_success',
      isDriverIdNull: false,
    });
  });

  it.each([200, 500])('that come with %i after the sign-out do not reach the next driver', async (status) => {
    const answer = services.switches.holdAnswers({ path: address, status, body: { driverId: 'drv-1' } });
    const late = fetchPreferences();
    await vi.waitFor(() => expect(arrived()).toHaveLength(1));
    act({ type: 'LOGOUT' });
    signIn(driverClaims.v2);
    answer();
    await late;
    expect(auth()).toMatchObject({ loggedInState: 'log_in_success', isDriverIdNull: false });
    expect(auth().driverId).toBeUndefined();
  });
});

it('changes one part of the preferences at a time, whatever the backend says', async () => {
  answerWith(200, { driverId: 'drv-7', userId: 'usr-1', driverPreferences });
  await fetchPreferences();
  services.switches.answerWith({ path: '/v2/api/update/preferences', status: 500, body: {} });
  sendPreferences({ profile: { driverLanguage: 'fr' } });
  sendPreferences({ showServiceTimes: { showService: true } });
  const changed = {
    driverId: 'drv-7',
    userId: 'usr-1',
    driverPreferences: {
      ...driverPreferences,
      profile: { driverLanguage: 'fr' },
      showServiceTimes: { showService: true },
    },
  };
  await vi.waitFor(() =>
    expect(arrived()).toContainEqual(expect.objectContaining({ method: 'POST', body: changed })),
  );
  await settled();
  expect(store.getState().serviceTimesData.preferenceRequestContent).toEqual(changed);
});

describe('what the driver chooses in a dead spot', () => {
  const update = '/v2/api/update/preferences';
  const languages = () =>
    services.switches.arrived
      .filter(({ url, status }) => url === update && status === 200)
      .map(({ body }) => (body as DriverPreferences).driverPreferences.profile?.driverLanguage);
  const setNetwork = (isConnected: boolean) => store.dispatch(deviceActions.setConnectionState(isConnected));
  const language = () => store.getState().language.language;

  beforeEach(async () => {
    answerWith(200, {
      driverId: 'drv-7',
      driverPreferences: { ...driverPreferences, profile: { driverLanguage: 'en' } },
    });
    await requestPreferences();
    await vi.waitFor(() => expect(auth().driverId).toBe('drv-7'));
  });
  afterEach(() => setNetwork(true));

  it('reaches the backend afterwards, and stands over an older answer at the next sign-in', async () => {
    setNetwork(false);
    chooseFleetLanguage('fr');
    chooseFleetLanguage('de');
    await vi.waitFor(async () => expect(await BFFClient.getAllMessages()).toHaveLength(2));
    act({ type: 'LOGOUT' });
    onLanguageSelected({ key: 'nl', label: 'Dutch' });
    const takeUpdates = services.switches.holdAnswers({ path: update, status: 200, body: {} });
    setNetwork(true);
    signIn(driverClaims.v2);
    await requestPreferences();
    await vi.waitFor(() => expect(auth().driverId).toBe('drv-7'));
    expect(language()).toBe('de');
    takeUpdates();
    await vi.waitFor(async () => expect(await BFFClient.isWaiting('UPDATE_LANGUAGE')).toBe(false));
    expect(languages()).toEqual(['de', 'de']);
  });

  it('is not turned back by an older choice that the backend takes later', async () => {
    bffTimes.nextTryOfFailed = 10;
    services.switches.answerWith({ path: update, status: 500, body: {}, times: 3 });
    services.switches.answerWith({ path: update, status: 200, body: {} });
    chooseFleetLanguage('fr');
    chooseFleetLanguage('de');
    await vi.waitFor(() => expect(languages()).toEqual(['de', 'de']));
  });
});

it('cards that the driver has put in order keep it when his preferences arrive, and new ones come behind', async () => {
  const arrive = async (...flags: string[]) => {
    const dashboard = { drivingTimes: Object.fromEntries(flags.map((flag) => [flag, true])), restingTimes };
    answerWith(200, {
      driverId: 'drv-7',
      driverPreferences: { ...driverPreferences, serviceTimesDashboard: dashboard },
    });
    await fetchPreferences();
    services.switches.reset();
    return store.getState().serviceTimesData.dashboardScreenContent;
  };
  const cards = await arrive('drivingTimes', 'dailyDrivingTimes', 'weeklyDrivingTimes');
  expect(cards).toEqual(['dailyDrivingTime', 'drivingTime', 'weeklyDrivingTime']);
  store.dispatch(serviceTimesActions.setAvailDashboardContent(cards.toReversed()));
  expect(await arrive('drivingTimes', 'amplitude', 'weeklyDrivingTimes')).toEqual([
    'weeklyDrivingTime',
    'drivingTime',
    'dailyAmplitude',
  ]);
});

it('finds the way to a place, or says that there is none', async () => {
  const route = {
    source: { heading: 0, coordinate: [9.7, 52.3] as [number, number] },
    destination: { coordinate: [4.9, 52.1] as [number, number] },
    optimize: 'Time',
    profile: 'car',
  };
  const found = () => store.getState().conversations;
  const path = [
    [9.7, 52.3],
    [4.9, 52.1],
  ];
  services.switches.answerWith({ path: '/v2/api/tolmar/getRoute', status: 200, body: { path }, times: 1 });
  await settingSender('GET_ROUTE', route);
  const locations = [
    { latitude: 52.3, longitude: 9.7 },
    { latitude: 52.1, longitude: 4.9 },
  ];
  await vi.waitFor(() => expect(found()).toMatchObject({ locations, searchRouteError: false }));
  expect(arrived()).toEqual([{ method: 'POST', url: '/v2/api/tolmar/getRoute', body: route }]);

  services.switches.answerWith({ path: '/v2/api/tolmar/getRoute', status: 404 });
  await settingSender('GET_ROUTE', route);
  await vi.waitFor(() => expect(found()).toMatchObject({ locations, searchRouteError: true }));
});

it('refuses a request that it does not know', async () => {
  await expect(settingSender('TELEPORT' as 'GET_ROUTE')).rejects.toThrow(
    'settingSender | unknown message type provided: "TELEPORT"',
  );
});
