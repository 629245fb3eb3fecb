import { vi } from 'vitest';
import type { RunningServices } from '~/services/startServices';
import type { RunningPhone } from './loadPhone';

/** Starts the app in a new process, with all that earlier ones have left in this folder. */
export async function openPhone(
  folder: string,
  services: RunningServices,
  isConnected = true,
): Promise<RunningPhone> {
  vi.resetModules();
  vi.stubEnv('CORVANTA_DATA_DIR', folder);
  vi.stubEnv('EXPO_PUBLIC_LOCAL_SERVICES', services.url);
  const { loadPhone } = await import('./loadPhone');
  return loadPhone(isConnected);
}
