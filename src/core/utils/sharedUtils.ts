import { fetchNetworkState } from '@/platform/device/network';

/** One door to the small helpers of this folder. */
export * from './alerts';
export * from './clientIds';
export * from './getBase64EncodedFromUri';
export * from './getDistance';
export * from './getDocTypeNumber';
export * from './movement';
export * from './valueChecks';

/** Whether the internet can be reached now; a device that cannot tell counts as offline. */
export async function isNetworkAvailable(): Promise<boolean> {
  return (await fetchNetworkState()).isConnected === true;
}

/** The kind of connection, such as wifi or cellular, as the platform names it. */
export async function fetchConnectionType(): Promise<string | undefined> {
  return (await fetchNetworkState()).type;
}

/** Seconds since 1970, with the fraction. */
export function getCurrentTime(): number {
  return Date.now() / 1000;
}

/** Milliseconds since 1970, cut to the whole second. */
export function getCurrentTimeInMS(): number {
  return Math.floor(getCurrentTime()) * 1000;
}
