/*
 * Holds the settings of a picture step, an optional source buffer and an auto-select flag, for a
 * visitor to act on.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class PictureEntry extends Entry {
  displayFromStorage?: BufferReference;
  autoSelect = false;

  constructor(id: number) {
    // The instruction type is `SetDocPicture`, not a name that matches the class.
    super(InstructionType.SetDocPicture, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitPictureEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitPictureEntryAsync(this);
  }
}
