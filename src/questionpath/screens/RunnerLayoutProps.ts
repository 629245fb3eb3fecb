import type { ActionType, Entry, QuestionPathFeedback } from 'questionpath';
import type { AnswerCallback } from '../workflowTypes';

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
