import type { InstructionType } from '../enumerations/instructionSetFormat';
import { ReportTypeInstruction } from '../enumerations/ReportType';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

/** One step of a question path. Its fields are filled when the instruction set is read. */
export abstract class Entry {
  textId = 0;
  alternativeTextIdPlace = 0;
  alternativeTextIdJob = 0;
  alternativeTextIdProduct = 0;
  reportTypeInstruction: ReportTypeInstruction = ReportTypeInstruction.Default;

  constructor(
    public instructionType: InstructionType,
    public id: number,
  ) {}

  abstract accept(visitor: EntryVisitor): void;

  abstract acceptAsync(visitor: EntryVisitorAsync): Promise<void>;
}
