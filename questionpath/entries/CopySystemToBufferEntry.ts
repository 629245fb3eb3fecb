/*
 * Names a system parameter and the buffer that is to receive it. Fetching the parameter and
 * writing the buffer are up to the visitor; both fields stay undefined until they are filled, so
 * it must allow for that.
 */
import type { BufferReference } from '../buffers/BufferReference';
import type { SystemParameterType } from '../enumerations/entryOptions';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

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
