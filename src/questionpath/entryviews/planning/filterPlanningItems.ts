import { PlanningStatus } from '../../../planning/data/PlanningStatus';
import type { PickableItem } from './PickableItem';

const closed = [PlanningStatus.Finished, PlanningStatus.Canceled];

interface FilteredItems<Item> {
  selectable: readonly Item[];
  /** In the order in which the driver picked them. */
  done: readonly Item[];
}

/**
 * What is still to be picked. After the first pick closed items are no longer offered, unless nothing else is left: the
 * question comes back until every item was picked.
 */
export function filterPlanningItems<Item extends PickableItem>(
  items: readonly Item[],
  pickedIds: readonly number[],
): FilteredItems<Item> {
  if (pickedIds.length === 0) return { selectable: items, done: [] };
  const unpicked = items.filter(({ planningId }) => !pickedIds.includes(planningId));
  const open = unpicked.filter(({ externalStatus }) => !closed.includes(externalStatus));
  const done = [...new Set(pickedIds)].flatMap((id) => items.filter(({ planningId }) => planningId === id));
  return { selectable: open.length > 0 ? open : unpicked, done };
}
