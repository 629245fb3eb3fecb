/**
 * Numbers the kinds of notification, so that a type field can tell them apart.
 */
export enum NotificationType {
  HandleQuestionPathCompleteOperations = 0,
  QuestionPathCanceledData = 1,
  QuestionPathCompleted = 2,
  QuestionPathFeedbackEntered = 3,
  QuestionPathFeedbackRemoved = 4,
  QuestionPathFeedbackUpdated = 5,
  QuestionPathNextQuestionReady = 6,
}
