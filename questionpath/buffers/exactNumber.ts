/**
 * A number as answers and buffers hold it. The code on a pallet or the number of a fuel card can have more digits than
 * a `number` holds exactly: it is kept as the text of its digits.
 */
export type ExactNumber = number | string;

const plainNumber = /^\s*\+?(-?)0*(\d*)\.?(\d*?)0*\s*$/;

/** Reads a number with all its digits. Undefined when the text is no number. */
export function toExactNumber(text: string): ExactNumber | undefined {
  const number = toNumber(text);
  if (number === undefined) return undefined;
  const digits = digitsOf(text);
  // `+ 0` makes 0 of -0.
  return number === 0 || String(number) === digits ? number + 0 : digits;
}

/** The number without its decimals. */
export function toWholeNumber(value: ExactNumber): ExactNumber {
  if (typeof value === 'number') return Math.trunc(value);
  return toExactNumber(value.replace(/\..*/, '')) ?? 0;
}

/** The digits without needless zeros, so that equal numbers have equal texts. */
export const digitsOf = (value: ExactNumber): string =>
  String(value).replace(
    plainNumber,
    (_, sign: string, whole: string, decimals: string) =>
      `${sign}${whole || '0'}${decimals && `.${decimals}`}`,
  );

const decimalNumber = /^\s*[+-]?(\d+\.?\d*|\.\d+)\s*$/;

/** The number that a buffer value stands for, or nothing when it is no number. A long number loses its last digits. */
export function toNumber(value: ExactNumber | undefined): number | undefined {
  const isNumber = typeof value === 'string' ? decimalNumber.test(value) : Number.isFinite(value);
  return isNumber ? Number(value) : undefined;
}
