import { stateRestored } from '../rootReducer';
import type { AppStore, RootState } from '../storeTypes';

export type SliceFields = { readonly [Slice in keyof RootState]?: Partial<RootState[Slice]> };

/** Sets fields of the state directly, like a saved state that is loaded. */
export function setSlices(store: AppStore, slices: SliceFields): void {
  const state = store.getState();
  const payload = Object.fromEntries(
    Object.entries(slices).map(([name, fields]) => [name, { ...state[name as keyof RootState], ...fields }]),
  );
  store.dispatch({ type: stateRestored, payload });
}
