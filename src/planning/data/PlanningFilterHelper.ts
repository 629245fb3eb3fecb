import { notBuilt } from '../../core/notBuilt';
import type { PlanningItemBase } from './PlanningItemBase';

interface FilterHelper {
  /** Changes the list itself. */
  removeFinishedAndProvisionallyFinishedItems(items: PlanningItemBase[] | undefined): void;
}

export const PlanningFilterHelper: FilterHelper = {
  removeFinishedAndProvisionallyFinishedItems: () => notBuilt('removeFinishedAndProvisionallyFinishedItems'),
};
