import { gzipSync, strFromU8, strToU8, unzlibSync } from 'fflate';
import { base64ToBytes, bytesToBase64 } from './base64';

/** Compresses a UTF-8 text with gzip, and encodes it as base64. */
export function gzipToBase64(text: string): string {
  return bytesToBase64(gzipSync(strToU8(text)));
}

/** Decodes base64 and unpacks it with zlib. Throws when the text is damaged. */
export function inflateBase64(text: string): string {
  const packed = base64ToBytes(text);
  const bytes = unzlibSync(packed);
  // The package does not verify the checksum, and a text with a wrong bit can often be unpacked.
  const checksum = packed.subarray(-4).reduce((sum, byte) => sum * 256 + byte, 0);
  if (adler32(bytes) !== checksum) throw new Error('incorrect data check');
  return strFromU8(bytes);
}

function adler32(bytes: Uint8Array): number {
  const modulus = 65_521;
  /** The number of bytes after which the sums are reduced, so that they stay small integers, which are fast. */
  const run = 2048;
  let sum = 1;
  let sumOfSums = 0;
  for (let start = 0; start < bytes.length; start += run) {
    const end = Math.min(start + run, bytes.length);
    for (let index = start; index < end; index++) {
      sum += bytes[index]!;
      sumOfSums += sum;
    }
    sum %= modulus;
    sumOfSums %= modulus;
  }
  return sumOfSums * 0x1_0000 + sum;
}
