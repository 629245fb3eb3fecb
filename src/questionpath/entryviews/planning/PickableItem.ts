import type { PlanningItemBase } from '../../../planning/data/PlanningItemBase';

/** A job or a product as the driver picks it. */
export type PickableItem = Pick<
  PlanningItemBase,
  'planningId' | 'displayText' | 'comment' | 'externalStatus'
>;
