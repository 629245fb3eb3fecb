/*
 * Copies one buffer to another with the same call as ConvertEntry, but keeps an instruction type
 * and a visit of its own, so visitors can treat the two differently.
 */
import type { BufferReference } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class CopyNumberEntry extends Entry {
  sourceBuffer?: BufferReference;
  destinationBuffer?: BufferReference;

  constructor(id: number) {
    super(InstructionType.CopyNumber, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitCopyNumberEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitCopyNumberEntryAsync(this);
  }

  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    // Awaited, so a failing copy rejects this promise too.
    await bufferProvider.getBuffers().copyAsync(this.sourceBuffer, this.destinationBuffer);
  }
}
