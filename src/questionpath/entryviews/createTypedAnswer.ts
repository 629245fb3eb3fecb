import {
  DoubleNumericData,
  EmptyData,
  type EntryData,
  InstructionType,
  IntNumericData,
  KeyboardType,
  StringData,
} from 'questionpath';
import { readLeadingNumber } from './readLeadingNumber';
import type { TypedEntry } from './TypedEntry';

/** The answer that a valid text stands for. */
export function createTypedAnswer({ instructionType, keyboard }: TypedEntry, text: string): EntryData {
  if (instructionType !== InstructionType.Numeric || keyboard === KeyboardType.AlphaNumeric) {
    return new StringData(text, false);
  }
  if (text === '') return new EmptyData(false);
  const value = readLeadingNumber(text) ?? 0;
  return text.includes('.')
    ? new DoubleNumericData(value, false)
    : new IntNumericData(Math.trunc(value), false);
}
