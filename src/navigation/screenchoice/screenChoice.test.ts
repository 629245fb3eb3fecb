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

const fleetDriver: Parameters<typeof getStackScreenIdV2>[0] = {
  appVersion: 'v2',
  selectedVehicle: '',
  isVehicleUsed: false,
  isTachoPresent: true,
  isTachoInserted: false,
  skipVehicle: false,
  loggedInState: 'log_in_success',
  deviceType: 'phone',
  permissionDenied: false,
};

it.each<[Partial<typeof fleetDriver>, string]>([
  [{}, 'SelectVehicle'],
  [{ selectedVehicle: null, isTachoInserted: false }, 'SelectVehicle'],
  [{ selectedVehicle: null, isTachoInserted: true }, 'DriverActivitiesModule'],
  [{ selectedVehicle: { assetId: 'a' } }, 'DriverActivitiesModule'],
  [{ skipVehicle: true }, 'DriverActivitiesModule'],
  [{ switchPage: 'VEHICLE' }, 'DriverActivitiesModule'],
  [{ switchPage: 'COMPANY' }, 'SelectVehicle'],
  [{ resetPassword: 'no', selectedVehicle: { assetId: 'a' } }, 'ChangePassword'],
  [{ resetPasswordWebView: { uri: 'https://a' } }, 'ResetPassword'],
  [{ resetPasswordWebView: { uri: 'https://a' }, permissionDenied: true }, 'AppPermissions'],
  [{ vehicleAccessStatus: 'APPROVAL_BY_CURRENT_DRIVER' }, 'AutomaticSignout'],
  [{ vehicleAccessStatus: 'DENIED' }, 'SelectVehicle'],
  [{ vehicleAccessStatus: '' }, 'SelectVehicle'],
  [{ vehicleAccessStatus: 'ACCESS_REQUESTED', isVehicleUsed: true }, 'AutomaticSignin'],
  [
    { vehicleAccessStatus: 'ACCESS_REQUESTED', selectedVehicle: { assetId: 'a' }, deviceType: 'tablet' },
    'DriverActivitiesModule',
  ],
])('a driver of the fleet platform with %j sees %s', (driver, screen) => {
  expect(getStackScreenIdV2({ ...fleetDriver, ...driver })).toBe(screen);
});
