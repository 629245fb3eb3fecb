/*
 * Holds the settings for choosing a pallet and passes itself to a visitor.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SetPalletEntry extends LandingPageLinkEntry {
  singleItemId = -1;
  autoSelect = false;
  /**
   * Loading and unloading have separate source buffers where `SetDocumentEntry` has one, and
   * either can be undefined.
   */
  displayFromStorageLoad?: BufferReference;
  displayFromStorageUnload?: BufferReference;

  constructor(id: number) {
    super(InstructionType.SetPallet, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetPalletEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetPalletEntryAsync(this);
  }
}
