/*
 * The numbers that the back office writes into an instruction-set file, and that the stored instruction set keeps.
 * Changing one changes how every received and every stored instruction set is read.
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
  Convert = 8,
  NumericOperation = 9,
  SetNumber = 10,
  CopyNumber = 11,
  SetString = 12,
  StringLen = 13,
  CopyString = 14,
  CopyStringVar = 15,
  AddString = 16,
  DecrementAndJump = 17,
  CompareAndJump = 18,
  LTC = 19,
  STC = 20,
  STCRecursive = 21,
  CopyPlanningToBuffer = 22,
  FinishPlanning = 23,
  SetNextView = 24,
  DocumentSession = 25,
  TrailerSelect = 26,
  TrailerConnect = 27,
  TrailerDisconnect = 28,
  SendTextMessage = 29,
  Signature = 30,
  ScanState = 31,
  SetNextQP = 32,
  VariableList = 33,
  CopySystemToBuffer = 34,
  InfoMessage = 35,
  SetNavigationPreview = 36,
  RegisterAllowance = 37,
  PauseTrip = 38,
  Mute = 39,
  SetExtraInfo = 40,
  SetProblem = 41,
  SetPallet = 42,
  SetDocument = 43,
  SetPicture = 44,
  SetSignature = 45,
  SetScan = 46,
  SetJob = 47,
  SetProduct = 48,
  SetShare = 49,
  SetHyperlink = 50,
  SetDocDocscan = 51,
  SetDocPicture = 52,
  ScanNFC = 53,
  SetPictureEdit = 54,
  ChoiceVar = 55,
  CopyBufferToPlanning = 56,
}

/** An entry that names no keyboard has 0 here, so no member is 0. */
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
