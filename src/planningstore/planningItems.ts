import { PlanningLevelType } from 'questionpath';
import { PlanningStatus } from './PlanningStatus';

/** A row of the planning, as workflows use it. A column without a value gives null. */
export abstract class PlanningItemBase {
  planningId = 0;
  serverPlanningId = 0;
  /** The id of an item that was made in the vehicle. */
  mobilePlanningId = 0;
  parentId = 0;
  orderId = 0;
  /** Base64 text of a JSON object. */
  planningConfig = '';
  driverId = -1;
  externalStatus: PlanningStatus = PlanningStatus.Unknown;
  /** Milliseconds since 1970. */
  externalStatusTime = -1;
  planningTransferId = -1;
  planningTransferIdTimestamp = 0;
  lastUpdateTimeStamp = 0;
  readOnly = -1;
  tI_Flags = -1;
  displayText?: string;
  comment?: string;

  abstract getPlanningLevel(): PlanningLevelType;
}

export class ProductItem extends PlanningItemBase {
  type = -1;
  externalId?: string;
  /** 1 if the product is listed, 0 if it is hidden. */
  shownToUser?: number;

  getPlanningLevel(): PlanningLevelType {
    return PlanningLevelType.Product;
  }
}

export class JobItem extends PlanningItemBase {
  isExpanded = false;
  productList: ProductItem[] = [];

  getPlanningLevel(): PlanningLevelType {
    return PlanningLevelType.Job;
  }
}

export class PlaceItem extends PlanningItemBase {
  /** In units of 0.0001 degree, like `latitude`. */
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

export class TripItem extends PlanningItemBase {
  startExecutionDate = 0;
  endExecutionDate = 0;
  startActionId = -1;
  endActionId = -1;
  placeList: PlaceItem[] = [];
  externalId?: string;
  status?: PlanningStatus;

  getPlanningLevel(): PlanningLevelType {
    return PlanningLevelType.Trip;
  }
}

/** An item of any level, which `instanceof` or `getPlanningLevel()` tells. */
export type PlanningItem = TripItem | PlaceItem | JobItem | ProductItem;
