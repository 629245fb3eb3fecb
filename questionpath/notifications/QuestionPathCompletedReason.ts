/** Why a question path ended. The app hands its own reasons over by number. */
export enum QuestionPathCompletedReason {
  Reserved = 0,
  Closed = 1,
  Canceled = 2,
  ClosedAutomatically = 3,
}
