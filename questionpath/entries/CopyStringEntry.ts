import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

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
}
