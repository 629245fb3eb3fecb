/** The tabs of the question-path screen. */
export enum QuestionPathTabIndex {
  Overview = 0,
  Questions = 1,
}
