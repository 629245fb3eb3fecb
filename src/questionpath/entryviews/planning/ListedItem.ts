import type { PlanningItem } from '../../../planning/data/PlanningItem';

/** An item of any level as a table shows it. Only trips and places have a status of their own, at times as text. */
export type ListedItem = Pick<PlanningItem, 'planningId' | 'parentId' | 'displayText'> & {
  status?: number | string | null;
};
