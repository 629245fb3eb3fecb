import type { PlanningLevelType } from 'questionpath';

/** A planning item that the driver adds himself. */
export interface NewPlanningItem {
  planningLevelId: PlanningLevelType;
  vehiclePlanningId: number;
  parentPlanningId: number | undefined;
  /** 1 if the parent is known to the office. */
  parentPlanningIdType: number;
  actionId: number;
  display: string;
  /** 1 if the item is listed. */
  shownToUser: number;
  mobilePlanningId: number;
}
