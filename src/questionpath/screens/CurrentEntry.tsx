import { useTranslate } from 'component-kit/i18n/TranslateContext';
import type { ActionType, Entry, QuestionPathFeedback } from 'questionpath';
import { memo } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { selectQuestionKey } from '../state/getQuestionKey';
import { getActionTypeName, isLookingBack } from '../state/QuestionPathState';
import type { AnswerCallback } from '../workflowTypes';
import { EntryRenderer } from './EntryRenderer';

/** The properties that the phone's layout and the tablet's have in common. */
export interface RunnerLayoutProps {
  actionType?: ActionType;
  confirmDisabled: boolean;
  onAnswer: AnswerCallback;
  /** Confirms the answer, or the path when no question is left. */
  onConfirm: () => void;
  overviewQuestionList: readonly Entry[];
  /** Goes to the earlier answer, or without one to the question that waits. Resolves when that is on screen. */
  onEditQuestion: (feedback?: QuestionPathFeedback) => Promise<void>;
}

interface CurrentEntryProps {
  question: Entry;
  actionType?: ActionType;
  onAnswer: AnswerCallback;
}

/**
 * The question on screen, with the driver's earlier answer to it. `memo`, because the view reports each change to the
 * runner, which then draws itself again.
 */
export const CurrentEntry = memo(function CurrentEntry({
  question,
  actionType,
  onAnswer,
}: CurrentEntryProps) {
  // Only to be drawn again when the company's texts come in another language.
  useTranslate();
  const kind = getActionTypeName(actionType);
  // Only with the question: the answers change with each letter that the driver types into the view.
  useSelector((state: RootState) => selectQuestionKey(state, actionType));
  const path = useStore<RootState>().getState().questionPath[kind];
  const { currentFeedback, feedbacks } = path;
  const lastAnswer = isLookingBack(path) ? undefined : path.lastAnswer;
  return <EntryRenderer {...{ question, actionType, onAnswer, currentFeedback, lastAnswer, feedbacks }} />;
});
