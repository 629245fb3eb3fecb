/*
 * A choice entry for the scan state, which takes its choice behaviour from `ChoiceBase` and adds
 * only its visitor methods.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import { ChoiceBase } from './ChoiceBase';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class ScanStateEntry extends ChoiceBase {
  constructor(id: number) {
    // The `false` is fixed for this kind; callers choose only the id.
    super(InstructionType.ScanState, id, false);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitScanStateEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitScanStateEntryAsync(this);
  }
}
