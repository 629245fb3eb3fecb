import { NumericEntry, toExactNumber } from 'questionpath';
import type { TypedEntry } from './TypedEntry';

/** The number at the start of a text, such as "12" in "12abc". */
export const findLeadingNumber = (text: string): string | undefined =>
  /^\s*[+-]?(\d+(\.\d*)?|\.\d+)/.exec(text)?.[0];

/** The number at the start of a text, to calculate with. */
export function readLeadingNumber(text: string): number | undefined {
  const digits = findLeadingNumber(text);
  // `+ 0` makes 0 of -0.
  return digits === undefined ? undefined : Number(digits) + 0;
}

/** A recorded 12.5 is shown as "12.50" where the question asks for two decimals, or it would be refused. */
export function toFieldText(entry: TypedEntry, value: number | string): string {
  const text = String(value);
  const { numbers = 0, decimals = 0 } = entry;
  if (!(entry instanceof NumericEntry) || numbers <= 0) return text;
  const number = toExactNumber(text);
  if (number === undefined) return text;
  const [whole, fraction = ''] = String(number).split('.');
  if (fraction.length > decimals) return text;
  return decimals > 0 ? `${whole}.${fraction.padEnd(decimals, '0')}` : `${whole}`;
}
