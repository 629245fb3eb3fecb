import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, it, vi } from 'vitest';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { sizeOfDevice } from './handleStoreReady';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'start-'));
});

/** Starts the app's process without its screens. The next process finds what this one has saved. */
async function startProcess() {
  vi.resetModules();
  vi.stubEnv('CORVANTA_DATA_DIR', folder);
  const { store, persistor } = await import('@/core/store/store');
  const { BFFClient } = await import('@/core/bff/BFFClient');
  const { keyValueStore } = await import('@/platform/storage/keyValueStore');
  const { setNetworkState } = await import('@/platform/device/network.node');
  const { setWindowSize, orientationLock } = await import('@/platform/screen/orientation.node');
  const { deviceInfo } = await import('@/platform/device/deviceInfo.node');
  const localNotifications = await import('@/platform/notifications/localNotifications');
  const { onlineManager } = await import('@tanstack/react-query');
  const { planningDataService } = await import('@/planningstore/planningDataService');
  const { startApp } = await import('./startApp');
  const { handleStoreReady } = await import('./handleStoreReady');
  const isReady = () => vi.waitFor(() => expect(BFFClient.isBffClientReady()).toBe(true));
  return {
    store,
    persistor,
    BFFClient,
    keyValueStore,
    setNetworkState,
    setWindowSize,
    orientationLock,
    deviceInfo,
    localNotifications,
    onlineManager,
    planningDataService,
    startApp,
    handleStoreReady,
    isReady,
  };
}

it('uses the present state of the network, and not that of the last run', async () => {
  const first = await startProcess();
  first.setNetworkState({ isConnected: false });
  first.startApp();
  await vi.waitFor(() => expect(first.store.getState().device.isConnected).toBe(false));
  expect(first.BFFClient.connectionState).toBe('NO_NETWORK_CONNECTION');
  const lostAt = first.store.getState().bffReducer.lastConnectionTime;
  await first.persistor.flush();

  const offline = await startProcess();
  offline.setNetworkState({ isConnected: false });
  offline.startApp();
  // Queries are repeated when this value changes.
  await vi.waitFor(() => expect(offline.onlineManager.isOnline()).toBe(false));
  expect(offline.BFFClient.connectionState).toBe('NO_NETWORK_CONNECTION');
  expect(offline.store.getState().bffReducer.lastConnectionTime).toBe(lostAt);

  const online = await startProcess();
  online.startApp();
  await vi.waitFor(() => expect(online.store.getState().device.isConnected).toBe(true));
  expect(online.store.getState().bffReducer.connectionState).toBe('IDLE');
  // In some networks the app can reach the backend, although the device reports no internet.
  online.setNetworkState({ isConnected: false, hasNetwork: true });
  expect(online.BFFClient.connectionState).toBe('NO_NETWORK_CONNECTION');
  expect(online.onlineManager.isOnline()).toBe(true);
});

it('knows the network and writes the log when a position wakes the app that was closed in a dead spot', async () => {
  const first = await startProcess();
  await vi.waitFor(() => expect(first.store.getState()._persist.rehydrated).toBe(true));
  first.store.dispatch({ type: 'SET_CONNECTION_STATE', isConnected: false });
  await first.persistor.flush();

  const { store, BFFClient, setNetworkState } = await startProcess();
  const openLog = vi.spyOn((await import('@/core/logging/logger')).logger, 'init');
  (await import('./startApp')).startProcess();
  // While this is false, requests get no token.
  await vi.waitFor(() => expect(store.getState().device.isConnected).toBe(true));
  expect(openLog).toHaveBeenCalled();
  setNetworkState({ isConnected: false });
  expect(BFFClient.connectionState).toBe('NO_NETWORK_CONNECTION');
});

it('stored choices of the driver replace those of the saved state', async () => {
  const first = await startProcess();
  first.startApp();
  await vi.waitFor(() => expect(first.store.getState().auth).toMatchObject({ isPrivacyPolicy: false }));
  expect(first.store.getState().auth.resetPassword).toBeUndefined();
  await first.persistor.flush();
  await first.keyValueStore.setItem('privacy_policy', 'true');
  await first.keyValueStore.setItem('reset_Password', 'no');
  await first.keyValueStore.setItem('NotificationSound', 'false');
  await first.keyValueStore.setItem('active_language', 'no JSON');
  await first.keyValueStore.setItem('user-language', 'de');

  const { store, startApp } = await startProcess();
  startApp();
  await vi.waitFor(() => expect(store.getState().language.language).toBe('de'));
  expect(store.getState().auth).toMatchObject({ isPrivacyPolicy: true, resetPassword: 'no' });
  expect(store.getState().setting.notificationSoundEnabled).toBe(false);
});

it.each([
  ['clears the notifications that the driver has seen', 'active', 0],
  ['leaves a driver who has left again what arrived since', 'background', 1],
] as const)('%s', async (_, state, left) => {
  const { localNotifications, startApp } = await startProcess();
  const { setAppState } = await import('@/platform/lifecycle/appState.node');
  await localNotifications.showLocalNotification({ id: 1, title: 'Ramp 7', message: 'is free' });
  setAppState(state);
  startApp();
  expect(await localNotifications.getDeliveredNotifications()).toHaveLength(left);
});

it('makes requests possible although a permission dialog is open and the planning cannot be read', async () => {
  const { localNotifications, planningDataService, startApp, isReady, store } = await startProcess();
  vi.spyOn(localNotifications, 'requestUserPermission').mockReturnValue(new Promise(() => undefined));
  vi.spyOn(planningDataService, 'initialize').mockRejectedValue(new Error('no room left'));
  const { configActions } = await import('@/core/configuration/state/configActions');
  const { findEnvironment } = await import('@/core/environments/environments');
  store.dispatch(configActions.setEnvironment(findEnvironment(undefined)));
  startApp();
  await isReady();
  await vi.waitFor(() => expect(store.getState().auth.auth0Config).toBeDefined());
});

it.each([
  ['of before', false, 1],
  ['that has just begun', true, 0],
])('renews the tokens only of an earlier session: one %s', async (_, isNew, renewals) => {
  const { store, handleStoreReady, persistor } = await startProcess();
  await persistor.flush();
  const { tokenManager } = await import('@/signin/tokens/tokenManager');
  const renew = vi.spyOn(tokenManager, 'renewToken').mockRejectedValue(new Error('away'));
  const { configActions } = await import('@/core/configuration/state/configActions');
  const { findEnvironment } = await import('@/core/environments/environments');
  store.dispatch(configActions.setEnvironment(findEnvironment(undefined)));
  const { saveRefreshToken } = await import('@/signin/tokens/refreshToken');
  if (isNew) await saveRefreshToken('rt');
  store.dispatch({ type: 'SET_TOKENS', payload: { accessToken: 'a' } });
  await handleStoreReady();
  expect(renew).toHaveBeenCalledTimes(renewals);
});

it('knows the driver of the last run even if requests are set up before the saved state is back', async () => {
  const first = await startProcess();
  await vi.waitFor(() => expect(first.store.getState()._persist.rehydrated).toBe(true));
  const user = { [userTokenClaims.quillon]: 'usr-7' };
  first.store.dispatch({ type: 'SET_TOKENS', payload: { accessToken: 'at', user } });
  await first.persistor.flush();

  vi.resetModules();
  const { keyValueStore } = await import('@/platform/storage/keyValueStore');
  const { getItem } = keyValueStore;
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  vi.spyOn(keyValueStore, 'getItem').mockImplementation((key) => isAnswered.then(() => getItem(key)));
  const { setUpBffClient } = await import('../setUpBffClient');
  const { BFFClient } = await import('@/core/bff/BFFClient');
  setUpBffClient();
  answer();
  await vi.waitFor(() => expect(BFFClient.isBffClientReady()).toBe(true));
  expect(BFFClient).toMatchObject({ userId: 'usr-7' });
});

it('registers receivers and queued requests once, however often the screens are opened', async () => {
  const { BFFClient, startApp, isReady } = await startProcess();
  const addType = vi.spyOn(BFFClient, 'addMessageTypeToBeQueued');
  const addReceiver = vi.spyOn(BFFClient, 'addResponseReceiver');
  const close = startApp();
  startApp();
  await isReady();
  close();
  startApp();
  const types = addType.mock.calls.map(([type]) => type);
  expect(types).toEqual([...new Set(types)]);
  expect(types).toEqual(
    expect.arrayContaining(['SEND_QP_FEEDBACK', 'CONNECT_TRAILER', 'DISCONNECT_TRAILER']),
  );
  const names = addReceiver.mock.calls.map(([receiver]) => receiver.constructor.name);
  expect(new Set(names).size).toBe(names.length);
});

it.each([
  ['tablet', 1280, 720, 'medium'],
  ['tablet', 1280, 750, 'large'],
  ['tablet', 800, 1280, 'large'],
  ['tablet', 600, 960, 'medium'],
  ['phone', 375, 666, 'small'],
  ['phone', 375, 667, 'medium'],
  ['phone', 844, 390, 'medium'],
])('a %s of %i x %i has %s screens', (kind, width, height, size) => {
  const orientation = width > height ? 'LANDSCAPE-LEFT' : 'PORTRAIT';
  expect(sizeOfDevice(kind === 'tablet', orientation, { width, height })).toBe(size);
});

it.each([
  ['tablet', 'large'],
  ['phone', 'medium'],
])('only a tablet may turn, and the screens know their size: %s', async (kind, size) => {
  const { deviceInfo, setWindowSize, orientationLock, startApp, store } = await startProcess();
  deviceInfo.isTablet = kind === 'tablet';
  setWindowSize(800, 1280);
  startApp();
  await vi.waitFor(() => expect(store.getState().device.size).toBe(size));
  await vi.waitFor(() => expect(orientationLock.isLocked).toBe(kind === 'phone'));
  setWindowSize(1280, 800);
  expect(store.getState().device).toMatchObject({
    orientation: 'LANDSCAPE-LEFT',
    dimensions: { width: 1280, height: 800 },
  });
});
