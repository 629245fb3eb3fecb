import type { BufferType } from '../enumerations/instructionSetFormat';

/** Names one buffer by its number within its kind. */
export class BufferReference {
  constructor(
    public index: number,
    public type: BufferType,
  ) {}
}
