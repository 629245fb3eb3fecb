/** As `Column`, for the database that keeps the sets of several workflows. */
export enum Column_V2 {
  EntryId = 0,
  VersionId = 1,
  InstructionType = 2,
  TextId = 3,
  AutoSelect = 4,
  CanBeEmpty = 5,
  ShowOnTrip = 6,
  ShowOnPlace = 7,
  ShowOnJob = 8,
  ShowOnProduct = 9,
  PlaceAltTextId = 10,
  JobAltTextId = 11,
  ProductAltTextId = 12,
  ReportTypeInstruction = 13,
}
