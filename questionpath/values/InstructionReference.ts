import type { InstructionType } from '../enumerations/instructionSetFormat';

/** Points to an entry by its kind and id, or to a sub-path (`LoadQuestionPath`) by its id. */
export class InstructionReference {
  constructor(
    public type: InstructionType,
    public id: number,
    public index: number,
  ) {}
}
