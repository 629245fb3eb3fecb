import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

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
}
