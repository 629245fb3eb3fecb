import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';

export interface ConnectionState {
  /** Whether the internet is reachable; null while the device does not know. */
  isConnected: boolean | null;
  /** Whether it has a network at all, also one that does not let the device see the internet. */
  hasNetwork: boolean;
  /** Such as "wifi" or "cellular". */
  type?: string;
}

export async function fetchNetworkState(): Promise<ConnectionState> {
  return toConnectionState(await getNetworkStateAsync());
}

/** Calls the listener at every change from now on, until the function that it gives back is called. */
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
