/*
 * Chooses the number or text keyboard; an explicit keyboard setting overrules the instruction
 * type, which decides only when none is set.
 */
import { InstructionType, KeyboardType } from 'questionpath';
import type { TypedEntry } from './TypedEntry';

/** Which keyboard comes up for the entry. */
export function getTextFieldType({ keyboard, instructionType }: TypedEntry): 'number' | 'text' {
  const isNumber =
    keyboard === undefined ? instructionType === InstructionType.Numeric : keyboard === KeyboardType.Numeric;
  return isNumber ? 'number' : 'text';
}
