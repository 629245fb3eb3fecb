import { PlanningLevelType } from 'questionpath';
import { PlanningLevels } from '../PlanningLevels';

const tables: { readonly [Level in PlanningLevelType]?: PlanningLevels } = {
  [PlanningLevelType.Trip]: PlanningLevels.Trip,
  [PlanningLevelType.Place]: PlanningLevels.Place,
  [PlanningLevelType.Job]: PlanningLevels.Job,
  [PlanningLevelType.Product]: PlanningLevels.Product,
};

/** The table that holds the items of a level. */
export function getPlanningAtWorkTableInfo(level: PlanningLevelType): PlanningLevels | undefined {
  return tables[level];
}
