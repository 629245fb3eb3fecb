import { type BarcodeScanTypeName, BarcodeScanTypes } from '../options/configurationOptions';

const highestBit = 13;

/**
 * The barcode kinds of a bit mask, highest bit first. A mask that is not made of known kinds alone, or is no
 * number, gives none.
 */
export function barcodeValidationHelper(mask: number | string): BarcodeScanTypeName[] {
  const names: BarcodeScanTypeName[] = [];
  let rest = Number(mask);
  for (let bit = highestBit; bit >= 0; bit--) {
    const kind = 2 ** bit;
    if (rest < kind) continue;
    names.push(BarcodeScanTypes[kind] as BarcodeScanTypeName);
    rest -= kind;
  }
  return rest === 0 ? names : [];
}
