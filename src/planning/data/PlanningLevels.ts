/** The four levels of the planning. They are the names of the planning's tables too. */
export enum PlanningLevels {
  Trip = 'Trip',
  Place = 'Place',
  Job = 'Job',
  Product = 'Product',
}
