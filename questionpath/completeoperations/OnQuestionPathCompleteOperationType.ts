/** The numbers are stored with a running path. */
export enum OnQuestionPathCompleteOperationType {
  DelayedTextMessage = 0,
  /** Not in use; the path of a next action is a `NextQuestionPath`. */
  SetNextQuestionPath = 1,
  FinishPlanning = 2,
  SendDocuments = 3,
  NextQuestionPath = 4,
  SetNextView = 5,
  CopyBufferToPlanning = 6,
}
