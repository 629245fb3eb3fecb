import type { ActionType, QuestionPathFeedback } from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import { endLook } from './leaveQuestion';
import { tryWaiting } from './tryWaiting';

/** Goes back to an answered question, or without `feedback` to the question that waits. */
export function editAnswer(
  actionType: ActionType,
  feedback: QuestionPathFeedback | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { questionPath } = getState();
    const path = questionPath[getActionTypeName(actionType)];
    dispatch(questionPathActions.setPreviousFeedbacks(path.feedbacks));
    if (questionPath.processing) return;

    // Read now, because it changes as soon as an edit is being undone.
    const isEarlier = path.isUserEditingQuestion || path.proposals.length > 0;
    await dispatch(endLook(actionType));
    if (feedback) {
      dispatch(questionPathActions.setUserEditingQuestion(actionType, true));
      await tryWaiting('edit', () => dispatch(questionPathActions.editQuestion(actionType, feedback)));
    } else if (isEarlier) {
      // Not without an edit: the form answer of the question on screen would be lost.
      await tryWaiting('end of the edit', () => dispatch(questionPathActions.undoRewind(actionType)));
    }
  };
}
