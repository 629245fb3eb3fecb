/*
 * The numbers that the back office writes into an instruction-set file, and that the stored instruction set keeps.
 * Whoever changes one changes how every received and every stored instruction set is read.
 */

/** The kind of an instruction. `Unknown` is a reference that names no kind; every kind in use is above 0. */
export enum InstructionType {
  Unknown = 0,
  LoadQuestionPath = 1,
  LoadActivity = 2,
  LoadRegistration = 3,
  Numeric = 4,
  AlphaNumeric = 5,
  DateTime = 6,
  Choice = 7,
  ChoiceVar = 8,
  Convert = 9,
  NumericOperation = 10,
  SetNumber = 11,
  CopyNumber = 12,
  SetString = 13,
  StringLen = 14,
  CopyString = 15,
  CopyStringVar = 16,
  AddString = 17,
  DecrementAndJump = 18,
  CompareAndJump = 19,
  LTC = 20,
  STC = 21,
  STCRecursive = 22,
  CopyPlanningToBuffer = 23,
  CopyBufferToPlanning = 24,
  CopySystemToBuffer = 25,
  FinishPlanning = 26,
  SetNextView = 27,
  SetNextQP = 28,
  DocumentSession = 29,
  TrailerSelect = 30,
  ScanState = 31,
  TrailerConnect = 32,
  TrailerDisconnect = 33,
  SendTextMessage = 34,
  Signature = 35,
  ScanNFC = 36,
  VariableList = 37,
  InfoMessage = 38,
  SetNavigationPreview = 39,
  RegisterAllowance = 40,
  PauseTrip = 41,
  Mute = 42,
  SetExtraInfo = 43,
  SetProblem = 44,
  SetPallet = 45,
  SetDocument = 46,
  SetPicture = 47,
  SetPictureEdit = 48,
  SetSignature = 49,
  SetScan = 50,
  SetJob = 51,
  SetProduct = 52,
  SetShare = 53,
  SetHyperlink = 54,
  SetDocDocscan = 55,
  SetDocPicture = 56,
}

/** No keyboard given reads as 0, so no member is 0. */
export enum KeyboardType {
  AlphaNumeric = 1,
  Numeric = 2,
}

export enum NumericCompareType {
  EqualTo = 1,
  NotEqualTo = 2,
  GreaterThan = 3,
  GreaterThanOrEqualTo = 4,
  LessThan = 5,
  LessThanOrEqualTo = 6,
}

export enum NumericOperationType {
  Add = 1,
  Subtract = 2,
  Multiply = 3,
  Divide = 4,
}

/** The field of a planning item that is read, written or searched. */
export enum PlanningColumnIdType {
  Unknown = 0,
  PlanningId = 1,
  PlanningIdObc = 2,
  Status = 3,
  Display = 4,
  TimestampStatusChanged = 5,
  FromExecutionTime = 6,
  ToExecutionTime = 7,
  Order = 8,
  Type = 9,
  MaximumDuration = 10,
  PosX = 11,
  PosY = 12,
  StartActionId = 13,
  EndActionId = 14,
  Flags = 15,
  Comment = 16,
  Config = 17,
  StatusQp = 18,
}

export enum PlanningLevelType {
  Undefined = 0,
  Trip = 1,
  Place = 2,
  Job = 3,
  Product = 4,
}

/** A word in the instruction-set file, a number in the stored instruction set. */
export enum BufferType {
  Int = 1,
  Double = 2,
  String = 3,
}

/** The masks of date and time questions: each names the format in which the driver gives the answer. */
export const dateTimeMasks = {
  Date: 'DD-MM-YYYY',
  DateReversed: 'YYYY-MM-DD',
  DateTime: 'DD-MM-YYYY HH.mm',
  DateTimeReversed: 'YYYY-MM-DD HH.mm',
  DateTimeShort: 'DD-MM HH.mm',
  DateTimeUs: 'MM-DD-YYYY HH.mm',
  DateUs: 'MM-DD-YYYY',
  HoursMinutes: 'HH.mm',
} as const;
