/** What a look-up of an action goes by. */
export enum ActionIdType {
  ACTION = 0,
  ACTIONGROUP = 1,
}

/** What an action of the instruction set stands for, whatever number the customer gave it. */
export enum FixedActionId {
  Driving = 1,
  Standstill = 2,
  End = 4,
  StartNewDriver = 20,
  StartSameDriver = 21,
  StartCodriver = 22,
  EndDriver = 23,
  EndCodriver = 24,
  /** Ids above are actions of the instruction set. */
  MaxFixedActionId = 999,
}
