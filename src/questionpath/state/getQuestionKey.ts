import type { ActionType, Entry, QuestionPathFeedback } from 'questionpath';
import type { RootState } from '@/core/store/storeTypes';
import { getActionTypeName } from './QuestionPathState';

/** Tells a question from itself when it is asked again, and from an earlier answer to it that is being edited. */
export const getQuestionKey = (
  question: Entry | undefined,
  feedbacks: readonly QuestionPathFeedback[] = [],
  currentFeedback?: QuestionPathFeedback,
) => `${question?.id}_${feedbacks.length}_${currentFeedback?.feedbackId ?? ''}`;

/** The key of the question that the path of this kind has come to. */
export function selectQuestionKey({ questionPath }: RootState, actionType: ActionType | undefined): string {
  const { currentQuestion, feedbacks, currentFeedback } = questionPath[getActionTypeName(actionType)];
  return getQuestionKey(currentQuestion, feedbacks, currentFeedback);
}
