/** Whether an action is looked up by its own id or by that of its group. */
export enum ActionIdType {
  ACTION = 0,
  ACTIONGROUP = 1,
}

/** What an action stands for, whatever number it has in the customer's instruction set. */
export enum FixedActionId {
  Driving = 1,
  Standstill = 2,
  End = 4,
  StartNewDriver = 20,
  StartSameDriver = 21,
  StartCodriver = 22,
  EndDriver = 23,
  EndCodriver = 24,
  /** Higher ids are those of the customer's own actions. */
  MaxFixedActionId = 999,
}
