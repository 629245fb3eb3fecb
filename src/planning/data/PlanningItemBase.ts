import type { PlanningLevelType } from 'questionpath';
import { PlanningStatus } from './PlanningStatus';

/** A row of the planning, as question paths work with it. A column without a value gives null. */
export abstract class PlanningItemBase {
  planningId = 0;
  serverPlanningId = 0;
  /** Given to items that were made in the vehicle. */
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
