/** The role of an entry, or of an option, inside a landing-page form. */
export enum ReportTypeInstruction {
  Default = 0,
  Loaded = 1,
  Unloaded = 2,
  Amount = 3,
  ScanStatePlanned = 4,
  ScanStateNew = 5,
  ScanStateManualScannedPlanned = 6,
  ScanStateManualScannedNew = 7,
  ScanStatePlannedManualCheckOff = 8,
  ScanStatePlannedNoCheckOff = 9,
  ScanStateScannedNewRemoved = 10,
  ExtraInfoText = 11,
}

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
