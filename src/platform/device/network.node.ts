import type { ConnectionState } from './network';

let current: ConnectionState = { isConnected: true, type: 'wifi' };
const listeners = new Set<(state: ConnectionState) => void>();

/** For tests: the network comes and goes. */
export function setNetworkState(state: ConnectionState): void {
  current = state;
  for (const listener of [...listeners]) listener(state);
}

export const fetchNetworkState = async (): Promise<ConnectionState> => current;

export function onNetworkChange(listener: (state: ConnectionState) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
