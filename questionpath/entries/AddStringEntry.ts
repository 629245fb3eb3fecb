import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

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
}
