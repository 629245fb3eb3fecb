/*
 * Passes the settings of a document scan step to a visitor. The class is called DocumentEntry, but
 * its instruction type is SetDocDocscan; SetDocument belongs to another class, SetDocumentEntry.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

/** A document to scan; -1 as `singleItemId` leaves the document type to the driver. */
export class DocumentEntry extends Entry {
  singleItemId = -1;
  displayFromStorage?: BufferReference;
  autoSelect = false;

  constructor(id: number) {
    super(InstructionType.SetDocDocscan, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitDocumentEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitDocumentEntryAsync(this);
  }
}
