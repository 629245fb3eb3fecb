/*
 * Describes a counting jump: the buffer that holds the counter and a target instruction for each
 * of two outcomes. Lowering the counter, testing it and jumping are all left to the visitor.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { InstructionReference } from '../values/InstructionReference';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class DecrementAndJumpEntry extends Entry {
  sourceBuffer?: BufferReference;
  trueInstruction?: InstructionReference;
  falseInstruction?: InstructionReference;

  constructor(id: number) {
    super(InstructionType.DecrementAndJump, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitDecrementAndJumpEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitDecrementAndJumpEntryAsync(this);
  }
}
