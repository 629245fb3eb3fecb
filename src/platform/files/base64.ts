import { strFromU8, strToU8 } from 'fflate';

export function bytesToBase64(bytes: Uint8Array): string {
  return btoa(strFromU8(bytes, true));
}

export function base64ToBytes(text: string): Uint8Array<ArrayBuffer> {
  return strToU8(atob(text), true) as Uint8Array<ArrayBuffer>;
}

/** A text in UTF-8 that was written as base64. */
export function base64ToText(text: string): string {
  return strFromU8(base64ToBytes(text));
}

export function textToBase64(text: string): string {
  return bytesToBase64(strToU8(text));
}
