/** The number of bytes that fit into the arguments of one call. */
const run = 8192;

export function bytesToBase64(bytes: Uint8Array): string {
  let text = '';
  for (let start = 0; start < bytes.length; start += run) {
    text += String.fromCharCode(...bytes.subarray(start, start + run));
  }
  return btoa(text);
}

export function base64ToBytes(base64: string): Uint8Array<ArrayBuffer> {
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index);
  return bytes;
}

/** Decodes base64 to a UTF-8 text. */
export function base64ToText(base64: string): string {
  return new TextDecoder().decode(base64ToBytes(base64));
}

export function textToBase64(text: string): string {
  return bytesToBase64(new TextEncoder().encode(text));
}
