/** When a text message of a question path goes out. */
export enum TextMessageSendType {
  Immediately = 1,
  UponFinishingQuestionPath = 2,
}
