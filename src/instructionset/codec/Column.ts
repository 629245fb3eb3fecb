/** The places of the values in a row of `IS_Entry`. The stored row ends with `ProductAltTextId`. */
export enum Column {
  EntryId = 0,
  InstructionType = 1,
  TextId = 2,
  AutoSelect = 3,
  CanBeEmpty = 4,
  ShowOnTrip = 5,
  ShowOnPlace = 6,
  ShowOnJob = 7,
  ShowOnProduct = 8,
  PlaceAltTextId = 9,
  JobAltTextId = 10,
  ProductAltTextId = 11,
  ReportTypeInstruction = 12,
}
