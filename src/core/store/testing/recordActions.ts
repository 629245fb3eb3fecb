import type { UnknownAction } from '@reduxjs/toolkit';
import { rootReducer } from '../rootReducer';
import type { AppStore } from '../storeTypes';

/** Tells every action that the store gets from now on. */
export function recordActions(store: AppStore): UnknownAction[] {
  const actions: UnknownAction[] = [];
  store.replaceReducer((state, action) => {
    actions.push(action);
    return rootReducer(state, action);
  });
  // The store tells its new reducer of the change.
  actions.length = 0;
  return actions;
}
