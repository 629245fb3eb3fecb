/*
 * Holds the settings for choosing extra info, with the same fields as `SetDocumentEntry` but its
 * own instruction type and visit methods.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SetExtraInfoEntry extends LandingPageLinkEntry {
  /**
   * Starts at -1 rather than undefined, so compare with that value to see if it was assigned.
   */
  singleItemId = -1;
  autoSelect = false;
  displayFromStorage?: BufferReference;

  constructor(id: number) {
    super(InstructionType.SetExtraInfo, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetExtraInfoEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetExtraInfoEntryAsync(this);
  }
}
