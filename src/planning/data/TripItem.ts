import { PlanningLevelType } from 'questionpath';
import type { PlaceItem } from './PlaceItem';
import { PlanningItemBase } from './PlanningItemBase';
import type { PlanningStatus } from './PlanningStatus';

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
