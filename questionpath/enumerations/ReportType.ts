/** The landing-page form that an entry belongs to. */
export enum ReportType {
  Unassigned = 0,
  Anomaly = 1,
  Pallet = 2,
  Opinion = 3,
  YesNoChoice = 4,
  ExtraInfo = 5,
  DocScanner = 6,
}
