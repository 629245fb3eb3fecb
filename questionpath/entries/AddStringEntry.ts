/*
 * Joins the texts of two string buffers into a third as one step of a question path. Neither
 * accept nor acceptAsync does the joining: they only pass the entry to a visitor, and the join
 * happens when performOperationAsync is called.
 */
import { stringBuffer } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class AddStringEntry extends Entry {
  source1BufferIndex = 0;
  source2BufferIndex = 0;
  destinationBufferIndex = 0;

  constructor(id: number) {
    super(InstructionType.AddString, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitAddStringEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitAddStringEntryAsync(this);
  }

  /** Puts the second text behind the first. */
  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    const buffers = bufferProvider.getBuffers();
    // A missing text counts as empty, so "AB" with no second text gives "AB".
    const first = buffers.getStringByIndex(this.source1BufferIndex) ?? '';
    const second = buffers.getStringByIndex(this.source2BufferIndex) ?? '';
    // Both sources are read before this write, so the destination may be one of them.
    await buffers.setStringAsync(stringBuffer(this.destinationBufferIndex), first + second);
  }
}
