import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

/**
 * Marks a landing page link as the set-signature instruction, which has its own type and visit and
 * is separate from `SignatureEntry` with its show flags.
 */
export class SetSignatureEntry extends LandingPageLinkEntry {
  constructor(id: number) {
    super(InstructionType.SetSignature, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetSignatureEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetSignatureEntryAsync(this);
  }
}
