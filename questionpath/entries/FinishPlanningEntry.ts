/*
 * Carries a planning level and two finish flags to the visitor that it accepts; the entry itself
 * finishes nothing.
 */
import { InstructionType, PlanningLevelType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class FinishPlanningEntry extends Entry {
  /**
   * Stays `Undefined` until someone assigns it, since the constructor takes only the id.
   */
  planningLevel: PlanningLevelType = PlanningLevelType.Undefined;
  finishCurrentSelected = false;
  finishTemporaryFinishedItems = false;

  constructor(id: number) {
    super(InstructionType.FinishPlanning, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitFinishPlanningEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitFinishPlanningEntryAsync(this);
  }
}
