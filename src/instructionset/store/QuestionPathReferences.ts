import type { InstructionReference, QuestionPathType } from 'questionpath';

/** A question path as an instruction set lists it: what it consists of, in order. */
export class QuestionPathReferences {
  constructor(
    public id: number,
    public type: QuestionPathType | undefined,
    public references: InstructionReference[],
    public versionId?: number,
    /** The question path of the workflow that brought this one. */
    public questionPathIdRef?: number,
  ) {}
}
