import type { ActionType, Entry, QuestionPathFeedback } from 'questionpath';
import type { RootState } from '@/core/store/storeTypes';
import { type ActionState, getActionTypeName, getAllAnswers } from './QuestionPathState';

type Answers = Pick<ActionState, 'currentFeedback' | 'feedbacks' | 'proposals'>;

/** The earlier answer that the driver looks at again. */
export const getEditedFeedback = ({
  currentFeedback,
  feedbacks,
  proposals,
}: Answers): QuestionPathFeedback | undefined =>
  currentFeedback &&
  getAllAnswers(feedbacks, proposals).find(({ feedbackId }) => feedbackId === currentFeedback.feedbackId);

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
