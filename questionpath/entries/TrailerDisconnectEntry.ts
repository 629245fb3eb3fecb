/*
 * Represents one trailer-disconnect instruction. It has no settings of its own, so a visitor gets
 * just what the base entry holds, such as its type and id.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class TrailerDisconnectEntry extends Entry {
  constructor(id: number) {
    super(InstructionType.TrailerDisconnect, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitTrailerDisconnectEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitTrailerDisconnectEntryAsync(this);
  }
}
