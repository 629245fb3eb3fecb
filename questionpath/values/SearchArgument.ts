import type { BufferReference } from '../buffers/BufferReference';
import type { NumericCompareType, PlanningColumnIdType } from '../enumerations/instructionSetFormat';

/** One filter on the planning items that an entry loads. */
export class SearchArgument {
  constructor(
    public column: PlanningColumnIdType,
    public storage: BufferReference | undefined,
    public compareType: NumericCompareType,
  ) {}
}
