import { PlanningStatus } from './PlanningStatus';
import type { PlanningItemBase } from './planningItems';

const { Finished, Finished_Provisional, Canceled } = PlanningStatus;

/** Both functions remove items from the given list itself. The item with the id `keptId` always stays. */
export const PlanningFilterHelper = {
  removeFinishedAndProvisionallyFinishedItems: (items: PlanningItemBase[] | undefined, keptId?: number) =>
    remove([Finished, Finished_Provisional], items, keptId),

  removeWithdrawnItems: (items: PlanningItemBase[] | undefined, keptId?: number) =>
    remove([Canceled], items, keptId),
};

function remove(
  statuses: readonly PlanningStatus[],
  items: PlanningItemBase[] | undefined,
  keptId?: number,
): void {
  const others = items?.filter(
    ({ planningId, externalStatus }) => planningId === keptId || !statuses.includes(externalStatus),
  );
  if (others) items?.splice(0, items.length, ...others);
}
