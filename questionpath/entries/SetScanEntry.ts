/*
 * Marks a landing page link as a scan instruction. It adds no fields; the type given to the base
 * and the visit called set it apart.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SetScanEntry extends LandingPageLinkEntry {
  constructor(id: number) {
    super(InstructionType.SetScan, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetScanEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetScanEntryAsync(this);
  }
}
