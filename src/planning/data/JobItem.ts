import { PlanningLevelType } from 'questionpath';
import { PlanningItemBase } from './PlanningItemBase';
import type { ProductItem } from './ProductItem';

export class JobItem extends PlanningItemBase {
  isExpanded = false;
  productList: ProductItem[] = [];

  getPlanningLevel(): PlanningLevelType {
    return PlanningLevelType.Job;
  }
}
