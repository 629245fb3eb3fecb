/*
 * Copies a part of one string buffer to another, with start and length fixed in the entry. The
 * cutting itself is done by takePart, once performOperationAsync is called.
 */
import { stringBuffer } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { takePart } from '../utilities/textParts';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class CopyStringEntry extends Entry {
  sourceBufferIndex = 0;
  destinationBufferIndex = 0;
  startIndex = 0;
  length = 0;

  constructor(id: number) {
    super(InstructionType.CopyString, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitCopyStringEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitCopyStringEntryAsync(this);
  }

  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    const buffers = bufferProvider.getBuffers();
    const text = buffers.getStringByIndex(this.sourceBufferIndex) ?? '';
    // A length of 0 means that none was given: start 2 and length 0 call takePart(text, 2,
    // undefined), while length 3 is passed as 3.
    const part = takePart(text, this.startIndex, this.length || undefined);
    await buffers.setStringAsync(stringBuffer(this.destinationBufferIndex), part);
  }
}
