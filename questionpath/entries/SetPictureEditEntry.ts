/*
 * Holds the settings of one picture-edit instruction and hands itself to the visit of its kind.
 * The work on the picture is left to the visitor.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class SetPictureEditEntry extends Entry {
  /**
   * Starts at -1, which keeps an id not yet assigned apart from an id of 0.
   */
  singleItemId = -1;
  autoSelect = false;
  displayFromStorage?: BufferReference;

  constructor(id: number) {
    super(InstructionType.SetPictureEdit, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetPictureEditEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetPictureEditEntryAsync(this);
  }
}
