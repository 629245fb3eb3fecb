import { expect, it, vi } from 'vitest';
import { checkMultiple, requestMultiple } from './permissions.android';
import { setPlatformKind } from './platformKind.node';

// The permissions that Android reports as granted. It reports all others as denied, also unknown ones and those that
// the driver has refused for good.
const allowed = vi.hoisted(() => new Set<string>());
const isAllowed = async (name: string) => allowed.has(name.replace('android.permission.', ''));
vi.mock('react-native', () => ({
  PermissionsAndroid: {
    check: (name: string) => isAllowed(name),
    request: async (name: string) => ((await isAllowed(name)) ? 'granted' : 'never_ask_again'),
  },
}));
const pauseApp = vi.hoisted(() => vi.fn(async () => undefined));
vi.mock('expo-location', () => ({ requestForegroundPermissionsAsync: pauseApp }));
vi.mock('expo-notifications', () => ({}));

it.each([
  [33, 'denied', 'blocked'],
  [30, 'unavailable', 'unavailable'],
])('on Android API level %i a permission that came with level 33 is %s', async (level, found, answer) => {
  setPlatformKind('android', level);
  expect(await checkMultiple(['CAMERA', 'POST_NOTIFICATIONS'])).toEqual({
    CAMERA: 'denied',
    POST_NOTIFICATIONS: found,
  });
  expect(await requestMultiple(['CAMERA', 'POST_NOTIFICATIONS'])).toEqual({
    CAMERA: 'blocked',
    POST_NOTIFICATIONS: answer,
  });
});

it.each([
  ['granted', ['ACCESS_BACKGROUND_LOCATION', 'ACCESS_FINE_LOCATION']],
  ['denied', ['ACCESS_BACKGROUND_LOCATION', 'ACCESS_COARSE_LOCATION']],
])('the location at all times is %s to a driver who allows %s', async (status, names) => {
  for (const name of names) allowed.add(name);
  expect(await checkMultiple(['ACCESS_BACKGROUND_LOCATION'])).toEqual({ ACCESS_BACKGROUND_LOCATION: status });
  expect(await requestMultiple(['ACCESS_BACKGROUND_LOCATION'])).toEqual({
    ACCESS_BACKGROUND_LOCATION: status,
  });
  expect(pauseApp).toHaveBeenCalledTimes(status === 'granted' ? 0 : 1);
  allowed.clear();
});
