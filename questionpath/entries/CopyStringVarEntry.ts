/*
 * Copies a part of a string buffer whose bounds are known only when the step runs. The entry
 * therefore stores four buffer indexes and no positions, and performOperationAsync first resolves
 * them to a text, a start and a length.
 */
import { BufferReference, stringBuffer } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { BufferType, InstructionType } from '../enumerations/instructionSetFormat';
import { takePart } from '../utilities/textParts';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class CopyStringVarEntry extends Entry {
  sourceBufferIndex = 0;
  destinationBufferIndex = 0;
  startIndexBufferIndex = 0;
  lengthBufferIndex = 0;

  constructor(id: number) {
    super(InstructionType.CopyStringVar, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitCopyStringVarEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitCopyStringVarEntryAsync(this);
  }

  /** Does the same as `CopyStringEntry`, with the start and the length taken from int buffers. */
  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    const buffers = bufferProvider.getBuffers();
    const text = buffers.getStringByIndex(this.sourceBufferIndex) ?? '';
    // Without a value in the buffer the part starts at 0.
    const start = buffers.getInt(new BufferReference(this.startIndexBufferIndex, BufferType.Int)) ?? 0;
    // No default here, unlike the start: a missing length reaches takePart as it is.
    const length = buffers.getInt(new BufferReference(this.lengthBufferIndex, BufferType.Int));
    await buffers.setStringAsync(stringBuffer(this.destinationBufferIndex), takePart(text, start, length));
  }
}
