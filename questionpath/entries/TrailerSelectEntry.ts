/*
 * Holds where a trailer selection is stored and where the path goes on afterwards, and hands
 * itself to the visit of its kind.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { InstructionReference } from '../values/InstructionReference';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class TrailerSelectEntry extends Entry {
  destinationBuffer?: BufferReference;
  /**
   * Both instruction references are optional and independent, so either may be undefined while the
   * other is set.
   */
  onSelect?: InstructionReference;
  onOther?: InstructionReference;

  constructor(id: number) {
    super(InstructionType.TrailerSelect, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitTrailerSelectEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitTrailerSelectEntryAsync(this);
  }
}
