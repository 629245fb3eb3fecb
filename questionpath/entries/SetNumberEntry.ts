/*
 * Writes a fixed number to a buffer once a visitor that receives the entry calls
 * `performOperationAsync`.
 */
import type { BufferReference } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class SetNumberEntry extends Entry {
  value = 0;
  destinationBuffer?: BufferReference;

  constructor(id: number) {
    super(InstructionType.SetNumber, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetNumberEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetNumberEntryAsync(this);
  }

  /**
   * Stores `value` as it is, without the rounding of `NumericOperationEntry`; an unassigned value
   * writes 0. Await it before reading the buffer.
   */
  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    await bufferProvider.getBuffers().setDoubleAsync(this.destinationBuffer, this.value);
  }
}
