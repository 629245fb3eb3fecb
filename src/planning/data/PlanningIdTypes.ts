/** Who has given a planning item its id. */
export enum PlanningIdTypes {
  None = 0,
  /** The back office. */
  Server = 1,
  /** This device. */
  Vehicle = 2,
}
