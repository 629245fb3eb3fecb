import type { BufferReference } from '../buffers/BufferReference';
import type { NumericCompareType } from '../enumerations/instructionSetFormat';

/** The comparison that a numeric answer must pass. */
export class NumericCompare {
  constructor(
    public compareType: NumericCompareType,
    public compareBuffer: BufferReference,
  ) {}
}
