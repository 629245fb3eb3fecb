import { BufferType } from '../enumerations/instructionSetFormat';

/** Names one buffer by its number within its kind. */
export class BufferReference {
  constructor(
    public index: number,
    public type: BufferType,
  ) {}
}

export function stringBuffer(index: number): BufferReference {
  return new BufferReference(index, BufferType.String);
}
