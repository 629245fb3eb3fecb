import { vi } from 'vitest';
import type { RunningApp } from './loadApp';

export type { RunningApp } from './loadApp';

interface Phone {
  /** Holds everything that outlives the process. */
  folder: string;
  backendUrl: string;
  generation: 'v1' | 'v2';
  isOffline?: boolean;
}

let former: RunningApp | undefined;

/**
 * The app's process without its screens. Called again with the same phone it is the next process: every module is
 * loaded anew and finds only what the last one has saved.
 */
export async function startApp({ folder, backendUrl, generation, isOffline }: Phone): Promise<RunningApp> {
  // What is still under way there must not overwrite what the next process saves.
  await former?.persistor.stop();
  vi.resetModules();
  vi.stubEnv('CORVANTA_DATA_DIR', folder);
  const { loadApp } = await import('./loadApp');
  former = await loadApp(backendUrl, generation, { isOffline });
  return former;
}
