import { currentAppState, onAppStateChange } from './appState';

/** Resolves as soon as the app is open in front of the driver. */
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
