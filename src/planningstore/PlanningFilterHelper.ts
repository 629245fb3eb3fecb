import { PlanningStatus } from './PlanningStatus';
import type { PlanningItemBase } from './planningItems';

export const PlanningFilterHelper = {
  /** Removes them from the given list itself. */
  removeFinishedAndProvisionallyFinishedItems(items: PlanningItemBase[] | undefined): void {
    const open = items?.filter(
      ({ externalStatus }) =>
        externalStatus !== PlanningStatus.Finished && externalStatus !== PlanningStatus.Finished_Provisional,
    );
    if (open) items?.splice(0, items.length, ...open);
  },
};
