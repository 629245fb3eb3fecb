/*
 * Tells a visitor which buffer goes to which planning level and column. It does no copying itself,
 * and its level and column start as Undefined and Unknown, so an unfilled entry can be told from
 * one that was read.
 */
import type { BufferReference } from '../buffers/BufferReference';
import {
  InstructionType,
  PlanningColumnIdType,
  PlanningLevelType,
} from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class CopyBufferToPlanningEntry extends Entry {
  fixedTextId = 0;
  sourceBuffer?: BufferReference;
  planningLevel: PlanningLevelType = PlanningLevelType.Undefined;
  columnIdType: PlanningColumnIdType = PlanningColumnIdType.Unknown;

  constructor(id: number) {
    super(InstructionType.CopyBufferToPlanning, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitCopyBufferToPlanningEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitCopyBufferToPlanningEntryAsync(this);
  }
}
