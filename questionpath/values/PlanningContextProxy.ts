import type { PlanningLevelType } from '../enumerations/instructionSetFormat';

/** The trip, place, job or product that a question path works on. */
export class PlanningContextProxy {
  constructor(
    public planningId: number,
    public planningLevel: PlanningLevelType,
  ) {}
}
