/** What the answer to a text question does to the coupled trailer. */
export enum TrailerCouplingType {
  None = 0,
  CoupleManually = 1,
  UncoupleManually = 2,
}
