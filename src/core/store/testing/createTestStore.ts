import { configureStore } from '@reduxjs/toolkit';
import { rootReducer } from '../rootReducer';
import type { AppStore } from '../storeTypes';
import { type SliceFields, setSlices } from './setSlices';

/** A store of its own with the app's reducers, for tests of screens. The named fields replace those of the start. */
export function createTestStore(slices: SliceFields = {}): AppStore {
  const store: AppStore = configureStore({
    reducer: rootReducer,
    middleware: (getDefaultMiddleware) =>
      getDefaultMiddleware({ serializableCheck: false, immutableCheck: false }),
  });
  setSlices(store, slices);
  return store;
}
