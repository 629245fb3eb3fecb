import { beforeEach, expect, test, vi } from 'vitest';
import { defaultConfig } from '@/core/configuration/state/defaultConfig';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { setPlatformKind } from '@/platform/device/platformKind.node';
import { shownDialogs } from '@/platform/screen/dialogs.node';
import * as soundOfDevice from '@/platform/sound/sound';
import { sound } from '@/platform/sound/sound.node';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { setSecret } from '@/platform/storage/secureStore';
import { checkForNotificationCategory } from './checkForNotificationCategory';
import { noteForcedSignOut, readForcedSignOut } from './forcedSignOut';
import { isQuillonNotificationEnabled } from './isQuillonNotificationEnabled';
import { notificationSound } from './notificationSound';

let store: AppStore;
beforeEach(() => {
  store = resetStore();
  sound.playing = undefined;
});

function setSound(eventSound: 'NoBeep' | 'SingleBeep' | 'RepetitiveBeep', notificationSoundEnabled = true) {
  setSlices(store, {
    config: { general: { ...defaultConfig.general, eventSound } },
    setting: { notificationSoundEnabled },
  });
}

test.each([
  { eventSound: 'SingleBeep', wanted: true, priority: 0, playing: 'once' },
  { eventSound: 'RepetitiveBeep', wanted: true, priority: 0, playing: 'repeating' },
  { eventSound: 'RepetitiveBeep', wanted: false, priority: 0, playing: undefined },
  { eventSound: 'SingleBeep', wanted: false, priority: 1, playing: 'once' },
  { eventSound: 'NoBeep', wanted: true, priority: 1, playing: undefined },
] as const)('$eventSound, sounds wanted: $wanted, priority $priority: plays $playing', async (example) => {
  setSound(example.eventSound, example.wanted);
  await notificationSound.playNotification(undefined, false, example.priority);
  expect(sound.playing).toBe(example.playing);
});

test('after the driver has switched sounds off, a running one stops only by priority', async () => {
  setSound('RepetitiveBeep');
  await notificationSound.playNotification();
  setSound('RepetitiveBeep', false);

  await notificationSound.playNotification('', true);
  expect(sound.playing).toBe('repeating');
  await notificationSound.playNotification('', true, 1);
  expect(sound.playing).toBeUndefined();
});

test('a sound that cannot be played stops nothing else, and is reported outside Android', async () => {
  vi.spyOn(soundOfDevice, 'playSound').mockRejectedValue(new Error('no such file'));
  await notificationSound.playNotification();
  expect(shownDialogs).toEqual([]);

  setPlatformKind('ios');
  await notificationSound.playNotification();
  setPlatformKind('android');
  expect(shownDialogs).toMatchObject([{ title: 'error', message: 'no such file' }]);
});

test.each([
  ['ACTIVITIES', ['Go to Activities', 'Cancel']],
  ['PLANNING', ['Go to Planning', 'Cancel']],
  ['MESSAGING', ['Go to Messaging', 'Read out Loud', 'Cancel']],
  ['WEATHER', []],
  ['', undefined],
])('a notification of the category "%s" has the buttons %j', async (category, labels) => {
  expect(await checkForNotificationCategory(category)).toEqual(labels);
});

test('a forced sign-out is noted for the next time that the driver opens the app', async () => {
  expect(await checkForNotificationCategory('FORCE LOGOUT')).toEqual([]);
  expect(await keyValueStore.getItem('forceLogout')).toBe('true');

  vi.spyOn(keyValueStore, 'setItem').mockRejectedValue(new Error('disk full'));
  expect(await checkForNotificationCategory('FORCE LOGOUT')).toBeUndefined();
});

test('the loss of a vehicle is no matter of the one that the driver has linked since', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2026-01-05T10:00Z') });
  const link = (sessionId?: string) => setSlices(store, { auth: { sessionId } });
  link('s-1');
  await noteForcedSignOut();
  const first = new Date();
  vi.setSystemTime('2026-01-05T11:00Z');
  await noteForcedSignOut();
  expect(await readForcedSignOut()).toEqual(first);
  link(undefined);
  expect(await readForcedSignOut()).toBeUndefined();
  link('s-2');
  expect(await readForcedSignOut()).toBeUndefined();
  await noteForcedSignOut();
  expect(await readForcedSignOut()).toEqual(new Date());
  vi.useRealTimers();
});

test('before the state is restored, the stored platform decides whether events of the fleet platform count', async () => {
  await setSecret('appVersion', 'v2');
  expect(await isQuillonNotificationEnabled()).toBe(true);
  setSlices(store, { auth: { selectedAppVersion: 'v1' } });
  expect(await isQuillonNotificationEnabled()).toBe(false);
});
