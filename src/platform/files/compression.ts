import { gzipSync, strFromU8, strToU8, unzlibSync } from 'fflate';
import { base64ToBytes, bytesToBase64 } from './base64';

/** The text in UTF-8, packed with gzip, as base64. */
export function gzipToBase64(text: string): string {
  return bytesToBase64(gzipSync(strToU8(text)));
}

/** The text that was packed with zlib and then written as base64. */
export function inflateBase64(text: string): string {
  return strFromU8(unzlibSync(base64ToBytes(text)));
}
