import type { Entry } from '../entries/Entry';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';

/** One open level of the walk: the entries of the path itself, or those of a sub-path. */
export class QuestionPathLevelTracker {
  /** The jobs or products chosen so far, by the id of the entry that asked for them. */
  selectedPlanningIds = new Map<number, number[]>();
  /** Kept while a sub-path of this level runs: whether the option that opened it ends the repetition. */
  exitRecursiveLoop = false;

  constructor(
    /** The entry that was answered last; when a sub-path is done, the one that opened it. */
    public stoppedAtEntry: Entry,
    public stoppedAtEntryIndex: number,
    public levelEntries: Entry[],
    public planningContext: PlanningContextProxy | undefined,
  ) {}

  addSelectedPlanningId(entry: Entry, planningId: number): void {
    const planningIds = this.selectedPlanningIds.get(entry.id);
    if (planningIds) planningIds.push(planningId);
    else this.selectedPlanningIds.set(entry.id, [planningId]);
  }
}
