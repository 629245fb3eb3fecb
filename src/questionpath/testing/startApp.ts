import { vi } from 'vitest';
import type { RunningApp } from './loadApp';

export type { RunningApp } from './loadApp';

interface Phone {
  /** The folder of everything that outlasts the process. */
  folder: string;
  backendUrl: string;
  generation: 'v1' | 'v2';
  isOffline?: boolean;
}

let former: RunningApp | undefined;

/**
 * Starts the app without its screens. A second call with the same phone starts its next process: every module is loaded
 * anew and finds only the data that was saved.
 */
export async function startApp({ folder, backendUrl, generation, isOffline }: Phone): Promise<RunningApp> {
  // The last process must not save anything after the next one has started.
  await former?.persistor.stop();
  vi.resetModules();
  vi.stubEnv('CORVANTA_DATA_DIR', folder);
  const { loadApp } = await import('./loadApp');
  former = await loadApp(backendUrl, generation, { isOffline });
  return former;
}
