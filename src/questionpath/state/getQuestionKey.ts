import type { ActionType, Entry, QuestionPathFeedback } from 'questionpath';
import type { RootState } from '@/core/store/storeTypes';
import { getActionTypeName } from './QuestionPathState';

/** Differs when the same question is asked again, and when an earlier answer to it is being edited. */
export const getQuestionKey = (
  question: Entry | undefined,
  feedbacks: readonly QuestionPathFeedback[] = [],
  currentFeedback?: QuestionPathFeedback,
) => `${question?.id}_${feedbacks.length}_${currentFeedback?.feedbackId ?? ''}`;

/** The key of the question on screen in the path of this kind. */
export function selectQuestionKey({ questionPath }: RootState, actionType: ActionType | undefined): string {
  const { currentQuestion, feedbacks, currentFeedback } = questionPath[getActionTypeName(actionType)];
  return getQuestionKey(currentQuestion, feedbacks, currentFeedback);
}
