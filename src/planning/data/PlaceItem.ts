import { PlanningLevelType } from 'questionpath';
import type { JobItem } from './JobItem';
import { PlanningItemBase } from './PlanningItemBase';
import type { PlanningStatus } from './PlanningStatus';
import type { ProductItem } from './ProductItem';

export class PlaceItem extends PlanningItemBase {
  /** In units of 0.0001 degree, as `latitude`. */
  longitude = -1;
  latitude = -1;
  routeId = 0;
  routeLinkParameter = 1;
  startExecutionDate = 0;
  endExecutionDate = 0;
  plannedActionId = 0;
  jobList: JobItem[] = [];
  productList: ProductItem[] = [];
  externalId?: string;
  status?: PlanningStatus;
  statusQp?: number;
  isQuestionPathCompleted?: number;
  maxDuration?: number;

  getPlanningLevel(): PlanningLevelType {
    return PlanningLevelType.Place;
  }
}
