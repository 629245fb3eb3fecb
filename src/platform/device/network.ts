import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';

export interface ConnectionState {
  /** Whether the internet can be reached. Null while the device does not know. */
  isConnected: boolean | null;
  /** Whether the device has any network, even one through which it cannot see the internet. */
  hasNetwork: boolean;
  /** For example "wifi" or "cellular". */
  type?: string;
}

export async function fetchNetworkState(): Promise<ConnectionState> {
  return toConnectionState(await getNetworkStateAsync());
}

/** Calls the listener at every change, until the returned function is called. */
export function onNetworkChange(listener: (state: ConnectionState) => void): () => void {
  const subscription = addNetworkStateListener((state) => listener(toConnectionState(state)));
  return () => subscription.remove();
}

function toConnectionState({ isConnected, isInternetReachable, type }: NetworkState): ConnectionState {
  return {
    isConnected: isInternetReachable ?? isConnected ?? null,
    hasNetwork: Boolean(isConnected),
    type: type?.toLowerCase(),
  };
}
