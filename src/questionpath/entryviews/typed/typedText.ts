import { InstructionType } from 'questionpath';
import type { TypedEntry } from './TypedEntry';

/** The number that a text begins with, such as 12 for "12abc". */
export function readLeadingNumber(text: string): number | undefined {
  const [number] = /^\s*[+-]?(\d+(\.\d*)?|\.\d+)/.exec(text) ?? [];
  // Without the sign of -0.
  return number === undefined ? undefined : Number(number) + 0;
}

/** A keyboard types the digits of its language. Formats, and the office, know only those from 0 to 9. */
export const toPlainDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u06f0-\u06f9]/g, (digit) => String(digit.charCodeAt(0) & 0xf));

/** A recorded 12.5 is shown as "12.50" again where the question asks for two decimals, or it would be refused. */
export function toFieldText(entry: TypedEntry, value: number | string): string {
  const text = String(value);
  const { instructionType, numbers = 0, decimals = 0 } = entry;
  if (instructionType !== InstructionType.Numeric || numbers <= 0 || text.trim() === '') return text;
  const number = Number(text);
  const formatted = number.toFixed(Math.min(decimals, 100));
  return Number(formatted) === number ? formatted : text;
}
