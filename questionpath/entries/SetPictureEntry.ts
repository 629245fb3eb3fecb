/*
 * Describes one picture instruction: a landing page link with two settings of its own. Both accept
 * methods pass the entry itself, so a visitor can read them.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SetPictureEntry extends LandingPageLinkEntry {
  autoSelect = false;
  /**
   * Undefined until assigned, so a reader has to handle the missing reference.
   */
  displayFromStorage?: BufferReference;

  constructor(id: number) {
    super(InstructionType.SetPicture, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetPictureEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetPictureEntryAsync(this);
  }
}
