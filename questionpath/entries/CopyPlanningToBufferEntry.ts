/*
 * Tells a visitor which planning level and column to read and which buffer receives the value. It
 * is the counterpart of CopyBufferToPlanningEntry and, like it, only carries data: reading the
 * planning and filling the buffer are left to the visitor.
 */
import type { BufferReference } from '../buffers/BufferReference';
import {
  InstructionType,
  PlanningColumnIdType,
  PlanningLevelType,
} from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class CopyPlanningToBufferEntry extends Entry {
  planningLevel: PlanningLevelType = PlanningLevelType.Undefined;
  columnIdType: PlanningColumnIdType = PlanningColumnIdType.Unknown;
  destinationBuffer?: BufferReference;
  commentPartId = 0;
  usedDelimiter?: string;

  constructor(id: number) {
    super(InstructionType.CopyPlanningToBuffer, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitCopyPlanningToBufferEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitCopyPlanningToBufferEntryAsync(this);
  }
}
