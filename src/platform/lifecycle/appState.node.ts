import type { AppActivity } from './appState';

let current: AppActivity = 'active';
const listeners = new Set<(state: AppActivity) => void>();

/** For tests: the driver leaves the app or comes back to it. */
export function setAppState(state: AppActivity): void {
  current = state;
  for (const listener of [...listeners]) listener(state);
}

export const currentAppState = (): AppActivity => current;

export function onAppStateChange(listener: (state: AppActivity) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
