import { Listeners } from '../Listeners';
import type { ConnectionState } from './network';

let current: ConnectionState = { isConnected: true, type: 'wifi' };
const listeners = new Listeners<ConnectionState>();

/** For tests: the network goes away or comes back. */
export function setNetworkState(state: ConnectionState): void {
  current = state;
  listeners.tell(state);
}

export const fetchNetworkState = async (): Promise<ConnectionState> => current;

export function onNetworkChange(listener: (state: ConnectionState) => void): () => void {
  return listeners.add(listener);
}
