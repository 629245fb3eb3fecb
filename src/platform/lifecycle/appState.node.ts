import { Listeners } from '../Listeners';
import type { AppActivity } from './appState';

let current: AppActivity = 'active';
const listeners = new Listeners<AppActivity>();

/** For tests: the driver leaves the app or returns to it. */
export function setAppState(state: AppActivity): void {
  current = state;
  listeners.tell(state);
}

export const currentAppState = (): AppActivity => current;

export function onAppStateChange(listener: (state: AppActivity) => void): () => void {
  return listeners.add(listener);
}
