import { mkdir, writeFile } from 'node:fs/promises';
import { expect, it, vi } from 'vitest';
import { settingActions } from '@/core/device/state/settingActions';
import { persistor, store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import * as promises from '@/core/utils/promises';
import { downloadFolder, downloadPath } from '@/platform/files/downloads';
import { folderExists } from '@/platform/files/storedFiles';
import { exits } from '@/platform/lifecycle/exitApp.node';
import * as notifications from '@/platform/notifications/localNotifications';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { updateLoginState } from '@/signin/state/authActions';
import { clearStorage } from './clearStorage';

const signIn = () =>
  setSlices(store, {
    auth: { user: { sub: 'anna' }, loggedInState: 'log_in_success', selectedAppVersion: 'v1' },
  });
const savedSlices = async () =>
  (await keyValueStore.getAllKeys())
    .filter((key) => /^root\/\w+\/[ab]$/.test(key))
    .map((key) => key.split('/')[1])
    .sort();

it('leaves nothing behind, and saves everything again when the app has stayed open for the next driver', async () => {
  await persistor.flush();
  signIn();
  await persistor.flush();
  const slices = await savedSlices();
  expect(slices).toContain('auth');
  await keyValueStore.setItem('NotificationSound', 'false');
  await mkdir(downloadFolder, { recursive: true });
  await writeFile(downloadPath('papers.pdf'), 'papers');
  store.dispatch(settingActions.updateTapCount(1));

  await clearStorage();
  store.dispatch(settingActions.updateTapCount(2));
  await persistor.flush();
  expect(await keyValueStore.getAllKeys()).toEqual([]);
  expect(await folderExists(downloadFolder)).toBe(false);
  expect(store.getState().auth.loggedInState).toBe('logged_out');
  expect(exits.count).toBe(1);

  signIn();
  await persistor.flush();
  expect(await savedSlices()).toEqual(slices);
});

it('does not save a driver whose sign-out takes too long, but one who works on after it has failed', async () => {
  signIn();
  vi.spyOn(notifications, 'cancelAllLocalNotifications').mockReturnValue(new Promise(() => {}));
  const { withinTime } = promises;
  // Ends only the wait of "Clear Storage" at once.
  vi.spyOn(promises, 'withinTime').mockImplementation((limit, work) =>
    limit === 5_000 ? withinTime(0, work) : work,
  );

  await clearStorage();
  store.dispatch(settingActions.updateTapCount(3));
  await persistor.flush();
  expect(store.getState().auth.loggedInState).toBe('begin_logout');
  expect(await savedSlices()).toEqual([]);

  store.dispatch(updateLoginState('log_in_success'));
  await persistor.flush();
  expect(await savedSlices()).toContain('auth');
});
