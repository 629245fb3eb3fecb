import type { EntryData } from '../entrydata/EntryData';
import type { StcData } from '../entrydata/StcData';
import { SingleKindVisitor } from '../entrydata/singleKindVisitors';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';

/** Finds the planning item that an answer itself names. */
export class CurrentQuestionPlanningContextProvider extends SingleKindVisitor {
  planningContext: PlanningContextProxy | undefined;

  async getPlanningContext(entryData: EntryData): Promise<PlanningContextProxy | undefined> {
    this.planningContext = undefined;
    await entryData.acceptAsync(this);
    return this.planningContext;
  }

  override async visitStcDataAsync(data: StcData): Promise<void> {
    this.planningContext = data.planningContext;
  }
}
