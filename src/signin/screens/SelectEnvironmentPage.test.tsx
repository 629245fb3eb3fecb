import { act, cleanup, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { press } from '@/core/screens/testing/press';
import { phone, renderPage } from '@/core/screens/testing/renderPage';
import { playDuties } from '@/core/testing/playDuties';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { signOutBecause } from '../signout/signOutBecause';
import { driverClaims } from '../testing/driverClaims';
import { updateSelectedAppVersion } from '../updateSelectedAppVersion';
import { SelectEnvironmentPage } from './SelectEnvironmentPage';

vi.mock('../updateSelectedAppVersion', () => ({
  updateSelectedAppVersion: vi.fn((payload) => ({ type: 'SELECTED_APP_VERSION', payload })),
}));

vi.mock('../signout/signOutBecause', () => ({ signOutBecause: vi.fn(() => async () => {}) }));

const user = driverClaims.both;
const signedIn = { type: 'SET_TOKENS', payload: { accessToken: 'a', user } };
const withDriverId = { type: 'SET_DRIVER_ID', payload: 'drv-501' };
const connection = (payload: string) => ({ type: 'SET_CONNECTION_STATE_BFF', payload });

const requestDriverStatus = vi.fn(async (_driverId: string) => {});
const requestPreferences = vi.fn(async () => {});
const createDownloadFolder = vi.fn(async (_userId: string) => {});
beforeEach(async () => {
  playDuties({ requestDriverStatus, requestPreferences, createDownloadFolder });
  requestPreferences.mockClear();
  createDownloadFolder.mockClear();
  await keyValueStore.clear();
});
afterEach(cleanup);

it.each([
  ['IDLE', 1],
  ['NO_BFF_CONNECTION', 0],
])('prepares the fleet platform for its driver while the connection is %s', async (state, requests) => {
  const { store } = renderPage(<SelectEnvironmentPage />, phone, signedIn, withDriverId, connection(state));
  await press('continue');
  expect(updateSelectedAppVersion).toHaveBeenLastCalledWith('v2', { ...user, isDriverIdNull: false });
  expect(requestPreferences).toHaveBeenCalledTimes(requests);
  expect(await keyValueStore.getItem('userId')).toBe('usr-9001');
  expect(createDownloadFolder).toHaveBeenCalledWith('usr-9001');
  expect(store.getState().mainNavigation.visiblePage).toBe('ActivityNavigator');
  expect(store.getState().auth.user).toEqual(user);
});

it('prepares nothing for a driver without an id on the fleet platform, who is signed out', async () => {
  const withoutId = { type: 'SET_IS_DRIVER_ID_NULL', payload: true };
  renderPage(<SelectEnvironmentPage />, phone, signedIn, withoutId, connection('IDLE'));
  await press('continue');
  expect(updateSelectedAppVersion).toHaveBeenLastCalledWith('v2', { ...user, isDriverIdNull: true });
  expect(requestPreferences).not.toHaveBeenCalled();
  expect(await keyValueStore.getItem('userId')).toBeUndefined();
});

it('signs a driver out while it is unknown whether he has an id on the fleet platform, and says why', async () => {
  vi.mocked(updateSelectedAppVersion).mockClear();
  renderPage(<SelectEnvironmentPage />, phone, signedIn);
  await press('continue');
  expect(signOutBecause).toHaveBeenCalledWith('backend_without_answer');
  expect(updateSelectedAppVersion).not.toHaveBeenCalled();
});

it('tells the driver that the older platform follows his location before he chooses it', async () => {
  renderPage(<SelectEnvironmentPage />, phone, signedIn, withDriverId);
  vi.mocked(updateSelectedAppVersion).mockClear();
  await press('environment-v1');
  await press('continue');
  await press('dialogTitleCloseButton');
  expect(updateSelectedAppVersion).not.toHaveBeenCalled();

  await press('continue');
  await press('dialogActionButton');
  expect(updateSelectedAppVersion).toHaveBeenLastCalledWith('v1', expect.anything());
  expect(await keyValueStore.getItem('userId')).toBeUndefined();
});

it('goes on with the sign-in of a fleet driver when the network is back', async () => {
  const connected = (isConnected: boolean) => ({ type: 'SET_CONNECTION_STATE', isConnected });
  const fleetDriver = { type: 'SET_TOKENS', payload: { accessToken: 'a', user: driverClaims.v2 } };
  const { store } = renderPage(<SelectEnvironmentPage />, phone, fleetDriver, withDriverId, connected(false));
  expect(screen.getByText('Connection lost. Your sign-in goes on when it is back.')).toBeTruthy();
  expect(screen.queryByTestId('continue')).toBeNull();
  act(() => void store.dispatch(connected(true)));
  expect(store.getState().auth.showAuthenticationLoader).toBe(true);
  await vi.waitFor(() => expect(requestDriverStatus).toHaveBeenCalledWith('drv-501'));
});

it('offers nothing while the app finds out the platform by itself', () => {
  const loader = { type: 'SET_AUTHENTICATION_LOADER', payload: true };
  const { store, unmount } = renderPage(<SelectEnvironmentPage />, phone, signedIn, loader);
  expect(screen.queryByTestId('continue')).toBeNull();
  unmount();
  expect(store.getState().auth.showAuthenticationLoader).toBe(false);
});
