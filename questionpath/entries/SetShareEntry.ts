/*
 * Describes one share instruction as a landing page link with two settings of its own, and leads a
 * visitor to the visit of its kind.
 */
import { SelectMethodType } from '../enumerations/entryOptions';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SetShareEntry extends LandingPageLinkEntry {
  /**
   * Starts at -1, so an unassigned id differs from 0.
   */
  singleItemId = -1;
  selectMethod: SelectMethodType = SelectMethodType.Optional;

  constructor(id: number) {
    super(InstructionType.SetShare, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetShareEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetShareEntryAsync(this);
  }
}
