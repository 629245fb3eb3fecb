/** The kind of a question path. The numbers are stored. */
export enum QuestionPathType {
  /** A path of the back office; every sub-path is one. */
  DovraQuestionPath = 0,
  /** The landing page from which the forms of an activity are built. */
  PlyxLandingPage = 1,
  /** The path that runs when the driver starts an action. */
  PlyxQuestionPath = 2,
}
