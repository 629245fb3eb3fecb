import { PlanningStatus } from './PlanningStatus';
import type { PlanningItemBase } from './planningItems';

export const PlanningFilterHelper = {
  /** Removes them from the given list itself. The item with the id `keptId` stays in any case. */
  removeFinishedAndProvisionallyFinishedItems(items: PlanningItemBase[] | undefined, keptId?: number): void {
    const open = items?.filter(
      ({ planningId, externalStatus }) =>
        planningId === keptId ||
        (externalStatus !== PlanningStatus.Finished &&
          externalStatus !== PlanningStatus.Finished_Provisional),
    );
    if (open) items?.splice(0, items.length, ...open);
  },
};
