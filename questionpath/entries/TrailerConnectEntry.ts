/*
 * Carries the buffer reference of one trailer-connect instruction to the visit of its kind. The
 * connecting itself is left to the visitor.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class TrailerConnectEntry extends Entry {
  /**
   * Undefined until assigned; a visitor has to handle that case.
   */
  sourceBuffer?: BufferReference;

  constructor(id: number) {
    super(InstructionType.TrailerConnect, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitTrailerConnectEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitTrailerConnectEntryAsync(this);
  }
}
