import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { SystemParameterType } from '../enumerations/SystemParameterType';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

export class CopySystemToBufferEntry extends Entry {
  systemParameter?: SystemParameterType;
  destinationBuffer?: BufferReference;

  constructor(id: number) {
    super(InstructionType.CopySystemToBuffer, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitCopySystemToBufferEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitCopySystemToBufferEntryAsync(this);
  }
}
