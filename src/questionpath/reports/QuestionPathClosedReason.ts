/** Why a path was closed. The engine's completed reasons have the same numbers. */
export enum QuestionPathClosedReason {
  Reserved = 0,
  ClosedByDriver = 1,
  CanceledByDriver = 2,
  ClosedByDriving = 3,
}
