import { afterEach, expect, it } from 'vitest';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { setPlatformKind } from '@/platform/device/platformKind.node';
import type { AuthState } from '@/signin/signInTypes';
import { getHousekeepingScreenId, getStackScreenId, getStackScreenIdV2 } from './screenRules';

afterEach(() => setPlatformKind('android'));

it.each<[string, Partial<AuthState> & { isConnected?: boolean | null }, string | undefined]>([
  [
    'accepts the privacy policy first',
    { isPrivacyPolicy: undefined, loggedInState: 'log_in_success' },
    'PrivacyPolicy',
  ],
  [
    'sees the password page that was asked for',
    { resetPasswordWebView: { uri: 'https://a' } },
    'ResetPassword',
  ],
  ['signs in', { loggedInState: 'logged_out' }, 'Authentication'],
  [
    'signs in again after another driver took the vehicle',
    { loggedInState: 'force_logout' },
    'Authentication',
  ],
  [
    'signs in when tokens are refused',
    { loggedInState: 'refresh_tokens_failed', isConnected: true },
    'Authentication',
  ],
  [
    'stays while tokens wait for a network',
    { loggedInState: 'refresh_tokens_failed', isConnected: null },
    undefined,
  ],
  [
    'watches the sign-out',
    { loggedInState: 'begin_logout', selectedAppVersion: 'v1', resetPassword: 'no' },
    'Logout',
  ],
  ['chooses the platform', { loggedInState: 'log_in_success' }, 'SelectEnvironment'],
  [
    'changes the first password',
    { loggedInState: 'log_in_success', selectedAppVersion: 'v1', resetPassword: 'no' },
    'ChangePassword',
  ],
])('a driver who is not at work yet %s', (_name, state, screen) => {
  const auth = { isPrivacyPolicy: true, loggedInState: 'logged_out' as const, ...state };
  const { resetPassword, selectedAppVersion, loggedInState, isConnected, isPrivacyPolicy } = auth;
  expect(
    getHousekeepingScreenId(
      resetPassword,
      selectedAppVersion,
      loggedInState,
      isConnected,
      isPrivacyPolicy,
      auth.resetPasswordWebView,
    ),
  ).toBe(screen);
});

const { actionsReady, loading, waitingForVehicleLinking } = questionPathLoadingStates;

it.each([
  ['not_linked', actionsReady, false, false, 'LinkVehicle'],
  ['not_linked', actionsReady, true, false, 'Main'],
  ['linked', waitingForVehicleLinking, false, false, 'LinkVehicle'],
  ['linked', loading, false, false, 'LinkVehicle'],
  ['linked', actionsReady, false, false, 'Main'],
  ['unlinking', actionsReady, false, false, 'Main'],
  ['linked', actionsReady, false, true, 'AppPermissions'],
] as const)(
  'a driver of the older platform with the vehicle %s, actions %s, loaded by hand %s, permission denied %s: %s',
  (linkState, loadingState, byHand, denied, screen) => {
    expect(getStackScreenId(linkState, loadingState, byHand, denied, false)).toBe(screen);
  },
);

it('asks for the location at all times on an iPhone only', () => {
  setPlatformKind('ios');
  expect(getStackScreenId('linked', actionsReady, false, false, false)).toBe('AppPermissions');
  expect(getStackScreenId('linked', actionsReady, false, false, true)).toBe('Main');
});

interface FleetDriver {
  vehicle?: { assetId: string } | '' | null;
  isVehicleUsed?: boolean;
  status?: Parameters<typeof getStackScreenIdV2>[3];
  tacho?: [isPresent: boolean, isInserted: boolean];
  skipVehicle?: boolean;
  switchPage?: 'COMPANY' | 'VEHICLE';
  device?: 'phone' | 'tablet';
  permissionDenied?: boolean;
  resetPassword?: 'yes' | 'no';
  resetPage?: { uri: string };
}

it.each<[FleetDriver, string]>([
  [{}, 'SelectVehicle'],
  [{ vehicle: null, tacho: [true, false] }, 'SelectVehicle'],
  [{ vehicle: null, tacho: [true, true] }, 'DriverActivitiesModule'],
  [{ vehicle: { assetId: 'a' } }, 'DriverActivitiesModule'],
  [{ skipVehicle: true }, 'DriverActivitiesModule'],
  [{ switchPage: 'VEHICLE' }, 'DriverActivitiesModule'],
  [{ switchPage: 'COMPANY' }, 'SelectVehicle'],
  [{ resetPassword: 'no', vehicle: { assetId: 'a' } }, 'ChangePassword'],
  [{ resetPage: { uri: 'https://a' } }, 'ResetPassword'],
  [{ resetPage: { uri: 'https://a' }, permissionDenied: true }, 'AppPermissions'],
  [{ status: 'APPROVAL_BY_CURRENT_DRIVER' }, 'AutomaticSignout'],
  [{ status: 'DENIED' }, 'SelectVehicle'],
  [{ status: '' }, 'SelectVehicle'],
  [{ status: 'ACCESS_REQUESTED', isVehicleUsed: true }, 'AutomaticSignin'],
  [{ status: 'ACCESS_REQUESTED', vehicle: { assetId: 'a' }, device: 'tablet' }, 'DriverActivitiesModule'],
])('a driver of the fleet platform with %j sees %s', (driver, screen) => {
  const { vehicle = '', tacho = [true, false], device = 'phone' } = driver;
  expect(
    getStackScreenIdV2(
      'v2',
      vehicle,
      driver.isVehicleUsed ?? false,
      driver.status,
      ...tacho,
      driver.skipVehicle ?? false,
      driver.switchPage,
      'log_in_success',
      device,
      driver.permissionDenied ?? false,
      driver.resetPassword,
      driver.resetPage,
    ),
  ).toBe(screen);
});
