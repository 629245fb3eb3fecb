/**
 * A number as answers and buffers hold it. The code on a pallet and the number of a fuel card have more digits than a
 * number can hold: those stay the text of their digits.
 */
export type ExactNumber = number | string;

const plainNumber = /^\s*\+?(-?)0*(\d*)\.?(\d*?)0*\s*$/;

/** The number that a text of digits stands for, without losing any. Nothing when it is no number. */
export function toExactNumber(text: string): ExactNumber | undefined {
  const number = toNumber(text);
  if (number === undefined) return undefined;
  const digits = digitsOf(text);
  // Without the sign of -0.
  return number === 0 || String(number) === digits ? number + 0 : digits;
}

/** What stands before the decimals. */
export function toWholeNumber(value: ExactNumber): ExactNumber {
  if (typeof value === 'number') return Math.trunc(value);
  return toExactNumber(value.replace(/\..*/, '')) ?? 0;
}

/** The same number always has the same digits, with whatever zeros it was written. */
export const digitsOf = (value: ExactNumber): string =>
  String(value).replace(
    plainNumber,
    (_, sign: string, whole: string, decimals: string) =>
      `${sign}${whole || '0'}${decimals && `.${decimals}`}`,
  );

const decimalNumber = /^\s*[+-]?(\d+\.?\d*|\.\d+)\s*$/;

/** The number that a buffer value stands for, or nothing when it is no number. A long one loses its last digits. */
export function toNumber(value: ExactNumber | undefined): number | undefined {
  const isNumber = typeof value === 'string' ? decimalNumber.test(value) : Number.isFinite(value);
  return isNumber ? Number(value) : undefined;
}
