import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

export class SetStringEntry extends Entry {
  destinationBufferIndex = 0;
  startIndex = 0;
  length = 0;
  stringTextId = 0;

  constructor(id: number) {
    super(InstructionType.SetString, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetStringEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetStringEntryAsync(this);
  }
}
