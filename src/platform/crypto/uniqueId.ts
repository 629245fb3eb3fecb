import { getRandomValues } from 'expo-crypto';

/** A text that is different at every call. Made of random bytes, because browsers create UUIDs only on secure pages. */
export function getUniqueId(): string {
  return Array.from(getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );
}
