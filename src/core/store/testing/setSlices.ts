import { stateRestored } from '../rootReducer';
import type { AppStore, RootState } from '../storeTypes';

export type SliceFields = { readonly [Slice in keyof RootState]?: Partial<RootState[Slice]> };

/** Puts fields into the state that no action sets, as a restored state does. */
export function setSlices(store: AppStore, slices: SliceFields): void {
  const state = store.getState();
  const payload = Object.fromEntries(
    Object.entries(slices).map(([name, fields]) => [name, { ...state[name as keyof RootState], ...fields }]),
  );
  store.dispatch({ type: stateRestored, payload });
}
