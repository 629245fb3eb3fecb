/**
 * Turns the digits of another script into 0 to 9, which alone codes, formats, barcodes and the office understand. A
 * keyboard types the digits of its language.
 */
export const toPlainDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u06f0-\u06f9]/g, (digit) => String(digit.charCodeAt(0) & 0xf));
