/** Another app that the driver can open from a planning item. */
export interface PlanningShare {
  name: string;
  package?: string;
  extras?: unknown;
  action?: string;
}
