import { getRandomValues } from 'expo-crypto';

/** A text that no other call has ever given. Browsers make UUIDs only on secure pages, random bytes everywhere. */
export function getUniqueId(): string {
  return Array.from(getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );
}
