import type { AppStore } from './storeTypes';

let bound: AppStore | undefined;

/** Called once, when the store is made. */
export function bindStore(store: AppStore): void {
  bound = store;
}

/**
 * The store, for modules that the store itself is built from and that therefore cannot import it.
 * It is absent while the store is being built.
 */
export function boundStore(): AppStore | undefined {
  return bound;
}
