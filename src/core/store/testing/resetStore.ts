import { settingActions } from '@/core/device/state/settingActions';
import { persistor, store } from '../store';
import type { AppStore } from '../storeTypes';
import { type SliceFields, setSlices } from './setSlices';

// The app shows nothing either before the saved state is loaded.
await persistor.flush();

/** Resets the app's store. The given fields replace those of the initial state. */
export function resetStore(slices: SliceFields = {}): AppStore {
  store.dispatch(settingActions.setClearStorage());
  setSlices(store, slices);
  return store;
}
