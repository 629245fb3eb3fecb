/*
 * Describes a conditional jump: a source buffer, a comparison, and one target instruction for each
 * outcome. The entry neither compares nor jumps; the visitor that receives it has to do both.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType, type NumericCompareType } from '../enumerations/instructionSetFormat';
import type { InstructionReference } from '../values/InstructionReference';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class CompareAndJumpEntry extends Entry {
  sourceBuffer?: BufferReference;
  compareType?: NumericCompareType;
  /**
   * Kept as text; nothing here parses it or prevents compareBuffer from being set as well.
   */
  compareValue?: string;
  compareBuffer?: BufferReference;
  trueInstruction?: InstructionReference;
  falseInstruction?: InstructionReference;

  constructor(id: number) {
    super(InstructionType.CompareAndJump, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitCompareAndJumpEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitCompareAndJumpEntryAsync(this);
  }
}
