import { configureStore } from '@reduxjs/toolkit';
import type { AppStore } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';
import { rootReducer, stateRestored } from '../../core/store/rootReducer';

type Slices = { [Slice in keyof RootState]?: Partial<RootState[Slice]> };

/** A store of its own with the app's reducers, for tests of screens. The named fields replace those of the start. */
export function createTestStore(slices: Slices = {}): AppStore {
  const store: AppStore = configureStore({
    reducer: rootReducer,
    middleware: (getDefaultMiddleware) =>
      getDefaultMiddleware({ serializableCheck: false, immutableCheck: false }),
  });
  setSlices(store, slices);
  return store;
}

/** Puts fields into the state that no action sets yet. */
export function setSlices(store: AppStore, slices: Slices): void {
  const state = store.getState();
  const payload = Object.fromEntries(
    Object.entries(slices).map(([name, fields]) => [
      name,
      { ...(state[name as keyof RootState] as object), ...fields },
    ]),
  );
  store.dispatch({ type: stateRestored, payload });
}
