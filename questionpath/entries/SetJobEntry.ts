/*
 * Holds the settings for a job step and passes itself to a visitor, which has to carry them out.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { InstructionReference } from '../values/InstructionReference';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class SetJobEntry extends Entry {
  isRecursive = false;
  /**
   * Undefined until assigned, so a visitor must allow for a job without a follow-up instruction.
   */
  onSelect?: InstructionReference;
  amountOfCommentLines = 0;

  constructor(id: number) {
    super(InstructionType.SetJob, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetJobEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetJobEntryAsync(this);
  }
}
