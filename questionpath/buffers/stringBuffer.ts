/*
 * Builds the reference to a string buffer from its number alone.
 */
import { BufferType } from '../enumerations/instructionSetFormat';
import { BufferReference } from './BufferReference';

export function stringBuffer(index: number): BufferReference {
  return new BufferReference(index, BufferType.String);
}
