import { mkdir, writeFile } from 'node:fs/promises';
import { expect, it } from 'vitest';
import { settingActions } from '@/core/device/state/settingActions';
import { persistor, store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { downloadFolder, downloadPath } from '@/platform/files/downloads';
import { folderExists } from '@/platform/files/storedFiles';
import { exits } from '@/platform/lifecycle/exitApp.node';
import { keyValueStore } from '@/platform/storage/keyValueStore';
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
