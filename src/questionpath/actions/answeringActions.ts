import type { ActionType, EntryData, QuestionPathFeedback } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { AppThunk } from '../../core/store/AppStore';

interface AnsweringActions {
  /** `index` is the position of the answered question, counted from 1. */
  answerQuestion(
    actionType: ActionType,
    answer: EntryData | undefined,
    index: number,
    previousFeedbacks: readonly QuestionPathFeedback[],
  ): AppThunk<Promise<void>>;
  editQuestion(actionType: ActionType, feedback: QuestionPathFeedback): AppThunk<Promise<void>>;
  undoRewind(actionType: ActionType): AppThunk<Promise<void>>;
}

/** The driver's way through a running path. */
export const answeringActions: AnsweringActions = {
  answerQuestion: () => notBuilt('answerQuestion'),
  editQuestion: () => notBuilt('editQuestion'),
  undoRewind: () => notBuilt('undoRewind'),
};
