/*
 * Moves a value from one buffer to another through the buffers' own copy operation. The visits
 * only announce the entry; the copy runs when performOperationAsync is called.
 */
import type { BufferReference } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class ConvertEntry extends Entry {
  sourceBuffer?: BufferReference;
  destinationBuffer?: BufferReference;

  constructor(id: number) {
    super(InstructionType.Convert, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitConvertEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitConvertEntryAsync(this);
  }

  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    // Both references are passed on as they stand, even while still undefined.
    await bufferProvider.getBuffers().copyAsync(this.sourceBuffer, this.destinationBuffer);
  }
}
