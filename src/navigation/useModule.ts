import { useSyncExternalStore } from 'react';
import type { CodeOnDemand } from './CodeOnDemand';

/**
 * The module once it is loaded. Whoever waits for the same one is drawn at the same moment, and at once: React's own
 * waiting would show what takes a moment only after 300 ms.
 */
export function useModule<Module>(code: CodeOnDemand<Module>): Module | undefined {
  return useSyncExternalStore(code.subscribe, () => code.module);
}
