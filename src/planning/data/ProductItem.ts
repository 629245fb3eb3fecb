import { PlanningLevelType } from 'questionpath';
import { PlanningItemBase } from './PlanningItemBase';

export class ProductItem extends PlanningItemBase {
  type = -1;
  externalId?: string;
  /** 1 when the product is listed, 0 when it is hidden. */
  shownToUser?: number;

  getPlanningLevel(): PlanningLevelType {
    return PlanningLevelType.Product;
  }
}
