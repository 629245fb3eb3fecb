/*
 * Describes one signature instruction as a landing page link with an optional instruction
 * reference and four show flags. The accept methods pass the whole entry to the visit of its kind.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { InstructionReference } from '../values/InstructionReference';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SignatureEntry extends LandingPageLinkEntry {
  instructionReference?: InstructionReference;
  /**
   * The four flags are independent and start off, so a new entry shows on none of the levels.
   */
  showOnTrip = false;
  showOnPlace = false;
  showOnJob = false;
  showOnProduct = false;

  constructor(id: number) {
    super(InstructionType.Signature, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSignatureEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSignatureEntryAsync(this);
  }
}
