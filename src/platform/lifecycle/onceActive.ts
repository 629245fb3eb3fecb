import { currentAppState, onAppStateChange } from './appState';

/** Resolves as soon as the driver has the app in front of him. */
export function onceActive(): Promise<void> {
  return new Promise((resolve) => {
    if (currentAppState() === 'active') return resolve();
    const stop = onAppStateChange((state) => {
      if (state !== 'active') return;
      stop();
      resolve();
    });
  });
}
