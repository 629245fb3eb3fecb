/*
 * Names an option from a buffer if it is a variable one, otherwise from its text id.
 */
import {
  type ChoiceBase,
  type ChoiceDetailBase,
  InstructionType,
  type VariableChoiceDetail,
} from 'questionpath';
import { type BufferMaps, getBufferValue } from '../overview/getBufferValue';
import { serverText } from '../serverText';

/** What the option is called; nothing when it has no name and is not offered. */
export function getItemText(
  { instructionType }: ChoiceBase,
  option: ChoiceDetailBase,
  buffers: BufferMaps,
): string | undefined {
  const { displayFromStorageString, showIfBufferEmpty }: VariableChoiceDetail = option;
  if (instructionType === InstructionType.ChoiceVar && displayFromStorageString) {
    const value = getBufferValue(displayFromStorageString, buffers);
    const text = value === undefined ? undefined : String(value).trim();
    if (text) return text;
    // A buffer that is there but blank hides the option, unless showIfBufferEmpty is set. A buffer
    // without a value, or a blank one with that flag, falls through to the text id.
    if (text === '' && !showIfBufferEmpty) return undefined;
  }
  return serverText(option.textId);
}
