/*
 * Holds the settings of one product instruction and leads a visitor to the visit of its kind. The
 * constructor fixes the instruction type; the caller gives the id.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { InstructionReference } from '../values/InstructionReference';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class SetProductEntry extends Entry {
  isRecursive = false;
  /**
   * Undefined when no instruction was assigned for a selection.
   */
  onSelect?: InstructionReference;
  amountOfCommentLines = 0;

  constructor(id: number) {
    super(InstructionType.SetProduct, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetProductEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetProductEntryAsync(this);
  }
}
