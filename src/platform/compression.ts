import { gzipSync, strFromU8, strToU8, unzlibSync } from 'fflate';

/** The text in UTF-8, packed with gzip, as base64. */
export function gzipToBase64(text: string): string {
  return btoa(strFromU8(gzipSync(strToU8(text)), true));
}

/** The text that was packed with zlib and then written as base64. */
export function inflateBase64(text: string): string {
  return strFromU8(unzlibSync(strToU8(atob(text), true)));
}
