import type { PlanningLevelType } from 'questionpath';

/** A planning item that the driver adds on the way. */
export interface NewPlanningItem {
  planningLevelId: PlanningLevelType;
  vehiclePlanningId: number;
  parentPlanningId: number | undefined;
  /** 1: the parent is known to the back office. */
  parentPlanningIdType: number;
  actionId: number;
  display: string;
  /** 1 when it is listed. */
  shownToUser: number;
  mobilePlanningId: number;
}
