import { configureStore, type Middleware } from '@reduxjs/toolkit';
import { bffActions } from '@/core/bff/state/bffActions';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { rootReducer } from './rootReducer';
import { appSavedState } from './saving/appSavedState';
import { createPersistor } from './saving/persistor';
import { steps } from './saving/steps';
import type { AppStore } from './storeTypes';

/** Lets action creators return nothing when there is nothing to do. */
const passNothing: Middleware = () => (next) => (action) => (action === undefined ? undefined : next(action));

/** The state that the whole app shares. */
export const store: AppStore = configureStore({
  reducer: rootReducer,
  // The state holds instances of classes, and large lists that are slow to compare.
  middleware: (getDefaultMiddleware) =>
    getDefaultMiddleware({
      serializableCheck: false,
      immutableCheck: false,
      actionCreatorCheck: false,
    }).prepend(passNothing),
  devTools: process.env.NODE_ENV !== 'production',
});

export const persistor = createPersistor(store, appSavedState);

/** Calls the listener when the saved state is back, or at once when it is there already. */
export function onceRestored(listener: () => void): void {
  if (store.getState()._persist.rehydrated) listener();
  else persistor.subscribe(listener);
}

steps.bind({
  hold: () => persistor.hold(['questionPath', 'activities', 'planning', 'schedule']),
  save(lastRequest) {
    const isNews = lastRequest && lastRequest !== store.getState().bffReducer.lastSavedRequest;
    if (isNews) store.dispatch(bffActions.setLastSavedRequest(lastRequest));
    persistor.hold([]);
    return persistor.flush();
  },
});

// The system may end an app that is out of sight at any moment.
onAppStateChange((state) => {
  if (state !== 'active') persistor.flush().catch(() => undefined);
});
