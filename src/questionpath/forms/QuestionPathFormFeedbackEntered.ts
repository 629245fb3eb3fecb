import type { QuestionPathFormFeedback } from './QuestionPathFormFeedback';

/** Records of a form that were made or changed, as they were at that moment. */
export class QuestionPathFormFeedbackEntered {
  feedbackArray: QuestionPathFormFeedback[];

  constructor(feedbacks: readonly QuestionPathFormFeedback[]) {
    this.feedbackArray = feedbacks.map((feedback) => feedback.clone());
  }
}
