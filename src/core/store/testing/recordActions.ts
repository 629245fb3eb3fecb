import type { UnknownAction } from '@reduxjs/toolkit';
import { rootReducer } from '../rootReducer';
import type { AppStore } from '../storeTypes';

/** Returns a list to which every further action of the store is added. */
export function recordActions(store: AppStore): UnknownAction[] {
  const actions: UnknownAction[] = [];
  store.replaceReducer((state, action) => {
    actions.push(action);
    return rootReducer(state, action);
  });
  // Removes the action by which the store announces the new reducer.
  actions.length = 0;
  return actions;
}
