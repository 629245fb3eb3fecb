import type { PlanningContextProxy } from 'questionpath';

/** Knows the planning item that the running path works on. The traverser is one. */
export interface PlanningContextProvider {
  getPlanningContext(): PlanningContextProxy | undefined;
}
