import { InstructionType } from 'questionpath';
import type { TypedEntry } from './TypedEntry';

/** A recorded 12.5 is shown as "12.50" again where the question asks for two decimals, or it would be refused. */
export function toFieldText(entry: TypedEntry, value: number | string): string {
  const text = String(value);
  const { instructionType, numbers = 0, decimals = 0 } = entry;
  if (instructionType !== InstructionType.Numeric || numbers <= 0 || text.trim() === '') return text;
  const number = Number(text);
  const formatted = number.toFixed(Math.min(decimals, 100));
  return Number(formatted) === number ? formatted : text;
}
