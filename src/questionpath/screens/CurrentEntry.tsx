import type { ActionType, Entry, QuestionPathFeedback } from 'questionpath';
import { memo } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { getActionTypeName, isLookingBack } from '../state/QuestionPathState';
import type { AnswerCallback } from '../workflowTypes';
import { EntryRenderer } from './EntryRenderer';

/** What the runner hands to its layout for a phone or a tablet. */
export interface RunnerLayoutProps {
  actionType?: ActionType;
  confirmDisabled: boolean;
  onAnswer: AnswerCallback;
  /** Confirms the answer, or the path when it has no further question. */
  onConfirm: () => void;
  overviewQuestionList: readonly Entry[];
  /** Resolves when the earlier question is shown. */
  onEditQuestion: (feedback?: QuestionPathFeedback) => Promise<void>;
}

interface CurrentEntryProps {
  question: Entry;
  actionType?: ActionType;
  onAnswer: AnswerCallback;
}

/**
 * The question that waits for the driver, with what he has answered to it before. The view is not drawn again because
 * the runner has taken note of what it holds.
 */
export const CurrentEntry = memo(function CurrentEntry({
  question,
  actionType,
  onAnswer,
}: CurrentEntryProps) {
  const kind = getActionTypeName(actionType);
  const currentFeedback = useSelector(({ questionPath }: RootState) => questionPath[kind].currentFeedback);
  const lastAnswer = useSelector(({ questionPath }: RootState) => {
    const path = questionPath[kind];
    return isLookingBack(path) ? undefined : path.lastAnswer;
  });
  const feedbacks = useSelector(({ questionPath }: RootState) => questionPath[kind].feedbacks);
  return <EntryRenderer {...{ question, actionType, onAnswer, currentFeedback, lastAnswer, feedbacks }} />;
});
