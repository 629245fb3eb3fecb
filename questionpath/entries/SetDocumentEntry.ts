/*
 * Holds the settings for choosing a document, on top of the landing page link type that it
 * inherits, and passes itself to a visitor.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SetDocumentEntry extends LandingPageLinkEntry {
  /**
   * Is -1 until assigned, so a test for undefined does not show whether an item was set.
   */
  singleItemId = -1;
  autoSelect = false;
  displayFromStorage?: BufferReference;

  constructor(id: number) {
    super(InstructionType.SetDocument, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetDocumentEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetDocumentEntryAsync(this);
  }
}
