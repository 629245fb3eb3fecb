import { expect, it, vi } from 'vitest';
import { checkMultiple, requestMultiple } from './permissions.android';
import { setPlatformKind } from './platformKind.node';

// What Android says of permissions that it does not know, and of those that the driver has refused for good.
vi.mock('react-native', () => ({
  PermissionsAndroid: { check: async () => false, request: async () => 'never_ask_again' },
}));
vi.mock('expo-location', () => ({ requestForegroundPermissionsAsync: async () => undefined }));
vi.mock('expo-notifications', () => ({}));

it.each([
  [33, 'denied', 'blocked'],
  [30, 'unavailable', 'unavailable'],
])('on Android API level %i a permission that came with level 33 is %s', async (level, found, answer) => {
  setPlatformKind('android', level);
  expect(await checkMultiple(['CAMERA', 'READ_MEDIA_IMAGES'])).toEqual({
    CAMERA: 'denied',
    READ_MEDIA_IMAGES: found,
  });
  expect(await requestMultiple(['CAMERA', 'POST_NOTIFICATIONS'])).toEqual({
    CAMERA: 'blocked',
    POST_NOTIFICATIONS: answer,
  });
});
