/** Who has given a planning item its id. */
export enum PlanningIdTypes {
  None = 0,
  /** The office. */
  Server = 1,
  /** This device. */
  Vehicle = 2,
}

/** The four levels of the planning. Their values are also the names of the tables. */
export enum PlanningLevels {
  Trip = 'Trip',
  Place = 'Place',
  Job = 'Job',
  Product = 'Product',
}

const levels: Readonly<Record<number, PlanningLevels>> = {
  1: PlanningLevels.Trip,
  2: PlanningLevels.Place,
  3: PlanningLevels.Job,
  4: PlanningLevels.Product,
};

/** The level for an item's `PlanningLevelId`. */
export function getPlanningLevelMapping(planningLevelId: number | undefined): PlanningLevels | undefined {
  return levels[planningLevelId ?? 0];
}
