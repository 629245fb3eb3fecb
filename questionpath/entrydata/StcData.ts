/*
 * Carries the planning item picked from a table as an answer and hands itself to a visitor through
 * the method for its own kind, directly or as a promise. Two such answers are equal when id and
 * level match, whatever their display texts say.
 */
import { EntryDataType } from '../enumerations/EntryDataType';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

/** The planning item that was picked from a table. */
export class StcData extends EntryData {
  constructor(
    public planningContext: PlanningContextProxy | undefined,
    public displayText: string,
  ) {
    super(EntryDataType.STC, false);
  }

  accept(visitor: EntryDataVisitor): void {
    visitor.visitStcData(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitStcDataAsync(this);
  }

  equals(other: EntryData | undefined): boolean {
    const own = this.planningContext;
    const others = (other as Partial<StcData> | undefined)?.planningContext;
    // An answer without a context equals nothing, not even itself.
    if (!own || !others) return false;
    return own.planningId === others.planningId && own.planningLevel === others.planningLevel;
  }
}
