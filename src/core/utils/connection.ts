import { fetchNetworkState } from '../../platform/network';

/** Whether the internet can be reached now; a device that cannot tell counts as offline. */
export async function isNetworkAvailable(): Promise<boolean> {
  return (await fetchNetworkState()).isConnected === true;
}

/** The kind of connection, such as wifi or cellular, as the platform names it. */
export async function fetchConnectionType(): Promise<string | undefined> {
  return (await fetchNetworkState()).type;
}
