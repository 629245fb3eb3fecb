/**
 * A keyboard types the digits of its language. Codes, formats and barcodes, and the office, know only those from 0 to 9.
 */
export const toPlainDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u06f0-\u06f9]/g, (digit) => String(digit.charCodeAt(0) & 0xf));
