/*
 * Measures a string buffer and writes the length into another buffer. The entry performs this
 * itself, with buffers taken from the provider at the time of the call.
 */
import type { BufferReference } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class StringLengthEntry extends Entry {
  sourceBufferIndex = 0;
  destinationBuffer?: BufferReference;

  constructor(id: number) {
    super(InstructionType.StringLen, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitStringLengthEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitStringLengthEntryAsync(this);
  }

  /**
   * A source buffer without a string counts as length 0, so the destination is still written.
   * "AB-123" gives 6; the count is in UTF-16 units, so an emoji can count as 2.
   */
  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    const buffers = bufferProvider.getBuffers();
    await buffers.setIntAsync(
      this.destinationBuffer,
      buffers.getStringByIndex(this.sourceBufferIndex)?.length ?? 0,
    );
  }
}
