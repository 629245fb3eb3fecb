import type { Entry, QuestionPathFeedback } from 'questionpath';

/** Tells a question from itself when it is asked again, and from an earlier answer to it that is being edited. */
export const getQuestionKey = (
  question: Entry | undefined,
  feedbacks: readonly QuestionPathFeedback[] = [],
  currentFeedback?: QuestionPathFeedback,
) => `${question?.id}_${feedbacks.length}_${currentFeedback?.feedbackId ?? ''}`;
