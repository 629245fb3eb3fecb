import { Listeners } from '../Listeners';
import type { ConnectionState } from './network';

let current: ConnectionState = { isConnected: true, hasNetwork: true, type: 'wifi' };
const listeners = new Listeners<ConnectionState>();

/** For tests: the network goes away or comes back. */
export function setNetworkState({
  isConnected,
  hasNetwork = Boolean(isConnected),
  type,
}: Omit<ConnectionState, 'hasNetwork'> & Partial<ConnectionState>): void {
  current = { isConnected, hasNetwork, type };
  listeners.tell(current);
}

export const fetchNetworkState = async (): Promise<ConnectionState> => current;

export function onNetworkChange(listener: (state: ConnectionState) => void): () => void {
  return listeners.add(listener);
}
