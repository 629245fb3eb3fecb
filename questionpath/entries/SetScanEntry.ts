import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';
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
