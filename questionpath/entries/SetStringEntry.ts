/*
 * Looks up a text by id, cuts a part out of it and stores that part in a string buffer. Unlike
 * entries that leave all work to a visitor, this one performs its operation itself.
 */
import { stringBuffer } from '../buffers/BufferReference';
import type { BufferProvider, TextProvider } from '../collaborators';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { takePart } from '../utilities/textParts';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class SetStringEntry extends Entry {
  destinationBufferIndex = 0;
  startIndex = 0;
  /**
   * Zero means no limit: it is turned into undefined before the cut.
   */
  length = 0;
  stringTextId = 0;

  constructor(id: number) {
    super(InstructionType.SetString, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetStringEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetStringEntryAsync(this);
  }

  async performOperationAsync(bufferProvider: BufferProvider, textProvider: TextProvider): Promise<void> {
    // An id of 0 or below skips the lookup. A text that is not found ends the same way, as an
    // empty string written to the buffer.
    const text = this.stringTextId > 0 ? await textProvider.getTextByIdAsync(this.stringTextId) : undefined;
    // With the text "Trailer", start 1 and length 4 give "rail"; start 0 and length 0 give the
    // whole word.
    const part = takePart(text ?? '', this.startIndex, this.length || undefined);
    await bufferProvider.getBuffers().setStringAsync(stringBuffer(this.destinationBufferIndex), part);
  }
}
