/*
 * Runs the permission helpers against fakes of the platform and the app's store, and checks which
 * names were asked for, what the helpers resolve with and what lands in the state. `choose`
 * prepares a case by setting the driver's app version and the statuses that the fake reports.
 * Fakes and store are shared by the tests, so `beforeEach` puts the common ones back.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { settingActions } from '@/core/device/state/settingActions';
import { store } from '@/core/store/store';
import type { PermissionMap } from '@/platform/device/permissions';
import * as platformPermissions from '@/platform/device/permissions';
import { permissions } from '@/platform/device/permissions.node';
import { setPlatformKind } from '@/platform/device/platformKind.node';
import { openedSettings } from '@/platform/device/systemSettings.node';
import { gps } from '@/platform/location/gpsState.node';
import { shownDialogs } from '@/platform/screen/dialogs.node';
import type { AppVersion } from '@/signin/signInTypes';
import type { AuthAction } from '@/signin/state/authActions';
import { checkForPermissions } from './checkForPermissions';
import { checkNotification, checkPermission, checkPermissionAgain } from './checkPermission';
import { isLocationEnabled } from './isLocationEnabled';
import type { ImageSource } from './permissionLists';
import { checkPermissionGrant } from './requestPermission';
import { showPermissionAlert } from './showPermissionAlert';

/**
 * Passed as the mode, this makes `checkPermissionGrant` ask the driver; without it the statuses
 * are only read.
 */
const ask = 1;
const setting = () => store.getState().setting;

/**
 * Also empties the record of requested names and clears a failure set by an earlier test. A
 * permission without an entry in `statuses` is reported as granted.
 */
function choose(payload: AppVersion | undefined, statuses: PermissionMap = {}): void {
  store.dispatch({ type: 'SELECTED_APP_VERSION', payload } satisfies AuthAction);
  Object.assign(permissions, { statuses, requested: [], error: undefined });
}

beforeEach(() => {
  setPlatformKind('android');
  choose('v1');
  store.dispatch(settingActions.setPermission(false));
});

const media = ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO'];
const storage = ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'];
const background = 'ACCESS_BACKGROUND_LOCATION';

// The names stand in the order of asking, mandatory ones before optional ones, because `requested`
// is compared as a list. Levels 29 and 30 lie on either side of the limit in `isNewAndroid`.
it.each([
  ['android', 30, 'v1', [background, 'CAMERA', 'CALL_PHONE', ...media, 'POST_NOTIFICATIONS']],
  ['android', 29, 'v1', [background, 'ACCESS_FINE_LOCATION', 'CAMERA', 'CALL_PHONE', ...storage]],
  ['android', 30, 'v2', ['CAMERA', ...media, 'POST_NOTIFICATIONS']],
  ['android', 29, 'v2', ['CAMERA', ...storage]],
  ['ios', 0, 'v1', ['LOCATION_ALWAYS', 'CAMERA', 'PHOTO_LIBRARY']],
  ['ios', 0, 'v2', ['CAMERA', 'PHOTO_LIBRARY']],
] as const)('on %s %i a %s driver is asked for what that app uses', async (kind, level, version, names) => {
  setPlatformKind(kind, level);
  choose(version, { notification: 'blocked' });
  const found = await checkPermissionGrant();
  // Reading the statuses must not put a question to the driver.
  expect(permissions.requested).toEqual([]);
  expect(found).toEqual({
    ...Object.fromEntries(names.map((name) => [name, 'granted'])),
    notification: 'blocked',
  });
  await checkPermissionGrant(ask);
  expect(permissions.requested).toEqual(names);
});

describe('before a picture', () => {
  // In the first row the camera is denied, yet without a source a 'v2' driver needs nothing, so
  // nothing is asked or missing. In the third, 'unavailable' is neither 'denied' nor 'blocked' and
  // does not count.
  it.each<[AppVersion, ImageSource | undefined, PermissionMap, string[], boolean]>([
    ['v2', undefined, { CAMERA: 'denied' }, [], false],
    ['v2', 'gallery', { READ_MEDIA_VIDEO: 'blocked' }, media, true],
    ['v2', 'scanner', { CAMERA: 'unavailable' }, ['CAMERA'], false],
    ['v1', 'camera', { [background]: 'denied' }, [background, 'CAMERA'], true],
  ])(
    'a %s driver is asked for what a source such as %s needs',
    async (version, source, statuses, names, isMissing) => {
      choose(version, statuses);
      expect(await checkForPermissions(source)).toBe(isMissing);
      expect(permissions.requested).toEqual(names);
      expect(setting().permissionDenied).toBe(isMissing);
    },
  );

  // `checkForPermissions` only ever sets the flag to true; clearing it is left to others.
  it('a granted permission does not close the page about the missing ones', async () => {
    store.dispatch(settingActions.setPermission(true));
    expect(await checkForPermissions('camera')).toBe(false);
    expect(setting().permissionDenied).toBe(true);
  });

  // `requestPermission` catches the failure and resolves with false, which leaves no statuses to
  // count as refused. Plain reading goes through `checkMultiple`, whose failure is passed on.
  it('a failure of the platform does not count as a missing permission', async () => {
    permissions.error = new Error('busy');
    expect(await checkForPermissions('camera')).toBe(false);
    await expect(checkPermissionGrant()).rejects.toThrow('exception occurred while checking permission');
  });
});

it('the driver gets one question at a time, and none twice', async () => {
  choose('v2');
  const questions: ((answer: PermissionMap) => void)[] = [];
  // Each question stays open until the test calls its stored resolver, which makes the order of
  // the questions visible.
  const request = vi
    .spyOn(platformPermissions, 'requestMultiple')
    .mockImplementation(() => new Promise((resolve) => questions.push(resolve)));
  // Both calls ask for the same names and so share one question. The camera check has another key
  // and waits its turn, which makes two questions for three callers.
  const answers = [checkPermissionGrant(ask), checkPermissionGrant(ask)];
  const isCameraMissing = checkForPermissions('camera');
  await vi.waitFor(() => expect(questions).toHaveLength(1));
  questions[0]?.({ CAMERA: 'denied' });
  for (const answer of answers) expect(await answer).toMatchObject({ CAMERA: 'denied' });
  // The second question appears only after the first is answered. Its own answer, 'granted',
  // decides the camera check, not the earlier refusal.
  await vi.waitFor(() => expect(questions).toHaveLength(2));
  questions[1]?.({ CAMERA: 'granted' });
  expect(await isCameraMissing).toBe(false);
  request.mockRestore();
});

it('knows on iPhones whether the location may be followed at all times', async () => {
  setPlatformKind('ios');
  for (const isAllowAlways of [true, false]) {
    gps.isAllowAlways = isAllowAlways;
    isLocationEnabled();
    // `isLocationEnabled` returns before the state is written, so the test has to poll for it.
    await vi.waitFor(() => expect(setting().permissionLocationAlways).toBe(isAllowAlways));
  }
});

it('the only way out of the dialog about a switched-off location leads to the settings', () => {
  showPermissionAlert();
  const dialog = shownDialogs.at(-1);
  expect(dialog).toMatchObject({ title: 'Location Service Disabled', dismissible: false });
  // One button and no dismissal leave the driver a single way on.
  expect(dialog?.buttons).toHaveLength(1);
  dialog?.press('OK, GOT IT!');
  expect(openedSettings).toEqual(['location']);
});

describe('all that the app uses', () => {
  it('is asked for only when something is missing', async () => {
    expect(await checkPermission()).toBe(false);
    // With all names granted, the status of notifications alone decides the result, and no
    // question is asked.
    choose('v1', { notification: 'denied' });
    expect(await checkPermission()).toBe(true);
    expect(permissions.requested).toEqual([]);
    choose('v2', { CAMERA: 'denied' });
    expect(await checkPermission()).toBe(true);
    // One denied permission makes the app ask for the whole set, including those already granted.
    expect(permissions.requested).toEqual(['CAMERA', ...media, 'POST_NOTIFICATIONS']);
    expect(await checkPermissionAgain()).toMatchObject({ CAMERA: 'denied', READ_MEDIA_IMAGES: 'granted' });
  });

  it('counts as missing before the driver has a platform, and as there when the phone does not tell', async () => {
    choose(undefined);
    // The entries are evaluated from left to right, so `requested` is read after both checks have
    // finished.
    expect([await checkPermission(), await checkPermissionAgain(), permissions.requested]).toEqual([
      true,
      true,
      [],
    ]);
    choose('v1');
    permissions.error = new Error('busy');
    expect(await checkPermission()).toBe(false);
    expect(await checkPermissionAgain()).toBe(false);
    // Unlike the two checks above, this one treats a failure as notifications not being allowed.
    expect(await checkNotification()).toBe(true);
  });
});
