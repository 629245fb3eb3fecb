import { PlanningLevels } from './PlanningLevels';

const levels: Readonly<Record<number, PlanningLevels>> = {
  1: PlanningLevels.Trip,
  2: PlanningLevels.Place,
  3: PlanningLevels.Job,
  4: PlanningLevels.Product,
};

/** The level that an item's `PlanningLevelId` stands for. */
export function getPlanningLevelMapping(planningLevelId: number | undefined): PlanningLevels | undefined {
  return levels[planningLevelId ?? 0];
}
