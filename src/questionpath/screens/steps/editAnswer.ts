import type { ActionType, EntryData, QuestionPathFeedback } from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import { putAnswerAside } from './leaveQuestion';
import { tryWaiting } from './tryWaiting';

/**
 * Goes back to an answered question, or without feedback to the question that waits. What the driver has begun to
 * answer there is kept for him.
 */
export function editAnswer(
  actionType: ActionType,
  feedback: QuestionPathFeedback | undefined,
  pendingAnswer: EntryData | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { questionPath } = getState();
    const path = questionPath[getActionTypeName(actionType)];
    dispatch(questionPathActions.setPreviousFeedbacks(path.feedbacks));
    if (questionPath.processing) return;

    // An edit that is being undone already need not be undone again.
    const isEarlier = path.isUserEditingQuestion || path.proposals.length > 0;
    dispatch(putAnswerAside(actionType, pendingAnswer));
    if (feedback) {
      dispatch(questionPathActions.setUserEditingQuestion(actionType, true));
      await tryWaiting('edit', () => dispatch(questionPathActions.editQuestion(actionType, feedback)));
    } else if (isEarlier) {
      // Otherwise nothing is to be undone, and what the question on screen holds for its form must stay.
      await tryWaiting('end of the edit', () => dispatch(questionPathActions.undoRewind(actionType)));
    }
  };
}
