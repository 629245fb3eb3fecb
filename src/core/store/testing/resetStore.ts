import { settingActions } from '@/core/device/state/settingActions';
import { persistor, store } from '../store';
import type { AppStore } from '../storeTypes';
import { type SliceFields, setSlices } from './setSlices';

// As in the app, nothing is shown before the saved state is back.
await persistor.flush();

/** Puts the app's store back to its start. The named fields replace those of the start. */
export function resetStore(slices: SliceFields = {}): AppStore {
  store.dispatch(settingActions.setClearStorage());
  setSlices(store, slices);
  return store;
}
