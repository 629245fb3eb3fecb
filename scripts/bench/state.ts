import { configureStore } from '@reduxjs/toolkit';
import { configActions } from '../../src/core/configuration/state/configActions';
import { settingActions } from '../../src/core/device/state/settingActions';
import type { AppStore } from '../../src/core/store/AppStore';
import { createPersistor } from '../../src/core/store/persistor';
import { rootReducer } from '../../src/core/store/rootReducer';
import { SavedState } from '../../src/core/store/SavedState';
import { openTextStore } from '../../src/platform/openTextStore';

const pictureBytes = 20_000_000;
const letters = 200;

/** What it costs to save the state after a change, against the bare work. */
export async function benchState(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const small = await startApp();
  const large = await startApp();
  const pictures = Array.from({ length: 20 }, (_, id) => ({ id, base64: 'x'.repeat(pictureBytes / 20) }));

  const savePictures = await median(5, async () => {
    large.store.dispatch(settingActions.updateProfilePicture('me.jpg', [...pictures]));
    await large.flush();
  });
  const barePictures = await median(5, () => large.texts.setItem('bare', JSON.stringify({ pictures })));

  const written = large.written();
  const besidePictures = await median(letters, large.typeLetter);
  const bytesOfLetter = (large.written() - written) / letters;
  const alone = await median(letters, small.typeLetter);

  return [
    {
      name: 'Bytes saved for one typed letter beside 20 MB of pictures, to 100 KB',
      ratio: bytesOfLetter / 100_000,
      limit: 1,
    },
    {
      name: 'Saving one typed letter beside 20 MB of pictures, to without them',
      ratio: besidePictures / alone,
      limit: 2,
    },
    {
      name: 'Saving 20 MB of pictures, to writing the bare text',
      ratio: savePictures / barePictures,
      limit: 2,
    },
  ];
}

async function startApp() {
  const texts = openTextStore('bench');
  let bytes = 0;
  const setItem = (key: string, text: string) => {
    bytes += text.length;
    return texts.setItem(key, text);
  };
  const secrets = { getSecret: texts.getItem, setSecret: setItem, removeSecret: texts.removeItem };
  const store = configureStore({
    reducer: rootReducer,
    middleware: (defaults) => defaults({ serializableCheck: false, immutableCheck: false }),
  }) as AppStore;
  const { flush } = createPersistor(store, new SavedState({ ...texts, setItem }, secrets));
  await flush();
  let text = '';
  return {
    store,
    texts,
    flush,
    written: () => bytes,
    async typeLetter() {
      text += 'a';
      store.dispatch(configActions.setTimezone(text));
      await flush();
    },
  };
}

/** Milliseconds. */
async function median(times: number, work: () => Promise<void>): Promise<number> {
  const durations: number[] = [];
  for (let time = 0; time < times; time++) {
    const start = performance.now();
    await work();
    durations.push(performance.now() - start);
  }
  return durations.sort((a, b) => a - b)[Math.floor(times / 2)] ?? 0;
}
