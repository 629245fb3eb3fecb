import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text, TextInput } from 'react-native';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { deviceActions } from '@/core/device/state/deviceActions';
import { settingActions } from '@/core/device/state/settingActions';
import { PageNames } from '@/core/pages/PageNames';
import { providePages } from '@/core/pages/pageRegistry';
import { persistor, store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { exits } from '@/platform/lifecycle/exitApp.node';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import type { AuthState } from '@/signin/signInTypes';
import { logout } from '@/signin/signout/logout';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { ProfileActions } from '@/signin/state/profileActions';
import { SessionFollower } from '../listeners/SessionFollower';
import { AuthenticationNavigation } from './AuthenticationNavigation';

const page = (name: string) => () => () => <Text>{`page ${name}`}</Text>;
const pages = Object.fromEntries(Object.values(PageNames).map((name) => [name, page(name)()]));
providePages(Object.fromEntries(Object.entries(pages).map(([name, Page]) => [name, () => Page])));

const MessageField = () => <TextInput testID="message" />;

vi.mock('@/signin/signout/logout', () => ({ logout: vi.fn() }));

beforeEach(() => {
  exits.count = 0;
  vi.mocked(logout)
    .mockReset()
    .mockImplementation(() => async (dispatch) => {
      dispatch({ type: auth0ActionTypes.logout });
    });
  store.dispatch(settingActions.setClearStorage());
});
afterEach(cleanup);

function setSession(auth: Partial<AuthState>): void {
  setSlices(store, { auth: { isPrivacyPolicy: true, ...auth } });
}

async function open(auth: Partial<AuthState>, isConnected: boolean | null = true): Promise<void> {
  store.dispatch(deviceActions.setConnectionState(isConnected));
  setSession(auth);
  await act(async () => {
    render(
      <Provider store={store}>
        <AuthenticationNavigation>
          <SessionFollower />
        </AuthenticationNavigation>
      </Provider>,
    );
  });
}

const visiblePages = () => screen.getAllByText(/^page /).map(({ textContent }) => textContent);

it('shows the screen that follows from the state, and names it in the store', async () => {
  await open({ loggedInState: 'logged_out' });
  expect(visiblePages()).toEqual(['page Authentication']);
  await act(async () => setSession({ loggedInState: 'log_in_success' }));
  expect(visiblePages()).toEqual(['page SelectEnvironment']);
  expect(store.getState().setting.stackScreenPage).toBe('SelectEnvironment');
  await act(async () => void store.dispatch({ type: auth0ActionTypes.logout }));
  expect(store.getState().setting.stackScreenPage).toBe('Authentication');
  await act(async () => void store.dispatch({ type: auth0ActionTypes.logout }));
  expect(store.getState().setting.stackScreenPage).toBe('Authentication');
});

it('keeps what the driver has typed while the permissions page covers it', async () => {
  providePages({ [PageNames.DriverActivitiesModule]: () => MessageField });
  await open({ loggedInState: 'log_in_success', selectedAppVersion: 'v2' });
  await act(async () => void store.dispatch(settingActions.skipVehicle(true)));
  const field = screen.getByTestId<HTMLInputElement>('message');
  fireEvent.change(field, { target: { value: 'Gate 7' } });
  await act(async () => void store.dispatch(settingActions.setPermission(true)));
  expect(screen.getByText('page AppPermissions')).toBeDefined();
  await act(async () => void store.dispatch(settingActions.setPermission(false)));
  expect(screen.queryByText('page AppPermissions')).toBeNull();
  expect(screen.getByTestId<HTMLInputElement>('message').value).toBe('Gate 7');
});

it.each([
  ['refused', 403, true],
  ['not renewed', undefined, false],
])(
  'signs a driver out whose tokens were %s, but only when there is a network',
  async (_, status, isRevoked) => {
    await open({ loggedInState: 'refresh_tokens_failed', error: { status } }, null);
    expect(visiblePages()).toEqual(['page SelectEnvironment']);
    expect(logout).not.toHaveBeenCalled();
    await act(async () => void store.dispatch(deviceActions.setConnectionState(true)));
    expect(vi.mocked(logout).mock.calls).toEqual([[true]]);
    expect(store.getState().auth.showAppAccessForceLogout).toBe(isRevoked);
    expect(visiblePages()).toEqual(['page Authentication']);
  },
);

it('removes the loader from the sign-in page when the network is lost during a sign-in', async () => {
  await open({ loggedInState: 'log_in_success', user: { sub: 'a' }, showAuthenticationLoader: true });
  expect(store.getState().auth.showAuthenticationLoader).toBe(true);
  await act(async () => void store.dispatch(deviceActions.setConnectionState(false)));
  expect(store.getState().auth.showAuthenticationLoader).toBe(false);
});

it.each([
  ['closes the app after the sign-out of a fleet driver', 'v2', true, 1],
  ['stays open after a sign-out that cannot be saved: closed, it would find the old session', 'v2', false, 0],
  ['stays open after the sign-out of another driver', 'v1', true, 0],
] as const)('%s', async (_name, generation, canSave, count) => {
  const flush = vi.spyOn(persistor, 'flush');
  if (canSave) flush.mockResolvedValue();
  else flush.mockRejectedValue(new Error('no room left'));
  await open({ loggedInState: 'log_in_success', selectedAppVersion: generation });
  await act(async () => void store.dispatch(ProfileActions.showQueueRequestDialog(true)));
  await act(async () => void store.dispatch({ type: auth0ActionTypes.logout }));
  expect(exits.count).toBe(0);
  await act(async () => void store.dispatch(ProfileActions.showQueueRequestDialog(false)));
  expect(exits.count).toBe(count);
  expect(screen.queryByRole('progressbar')).toBeNull();
  expect(visiblePages()).toEqual(['page Authentication']);
});

it('stays open after a sign-out during which it was opened, and closes after the next one', async () => {
  vi.spyOn(persistor, 'flush').mockResolvedValue();
  const ofFleet = { loggedInState: 'log_in_success', selectedAppVersion: 'v2' } as const;
  const signOut = async () => {
    await act(async () => void store.dispatch(ProfileActions.showQueueRequestDialog(true)));
    await act(async () => void store.dispatch({ type: auth0ActionTypes.logout }));
    await act(async () => void store.dispatch(ProfileActions.showQueueRequestDialog(false)));
  };
  await open({ ...ofFleet, vehicleLinkState: 'unlinking' });
  await signOut();
  expect(exits.count).toBe(0);
  await act(async () => setSession(ofFleet));
  await signOut();
  expect(exits.count).toBe(1);
});

it('stores the user id of a driver of both platforms when his status decides on the platform', async () => {
  const user = { [userTokenClaims.quillon]: 'usr-2003', [userTokenClaims.dovra]: { driverId: '1003' } };
  await open({ loggedInState: 'log_in_success', user });
  await act(async () => setSession({ selectedAppVersion: 'v2' }));
  await vi.waitFor(async () => expect(await keyValueStore.getItem('userId')).toBe('usr-2003'));
});
