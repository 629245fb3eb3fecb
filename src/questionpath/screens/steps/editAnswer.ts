import type { ActionType, EntryData, QuestionPathFeedback } from 'questionpath';
import { deviceTypes } from '@/core/constants/appConstants';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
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
    const { questionPath, device } = getState();
    const path = questionPath[getActionTypeName(actionType)];
    const { feedbacks, currentQuestion } = path;
    const isEditing = path.isUserEditingQuestion;
    dispatch(questionPathActions.setPreviousFeedbacks(feedbacks));
    if (questionPath.processing) return;

    dispatch(questionPathActions.setProcessing(true));
    const steps: Promise<void>[] = [];
    // Beside the overview the driver may still be at an earlier question. Otherwise nothing is to be undone, and what
    // the question on screen holds for its form must stay.
    const isRewound = isEditing || path.proposals.length > 0;
    if (isRewound && device.deviceType === deviceTypes.tablet)
      steps.push(dispatch(questionPathActions.undoRewind(actionType)));
    if (!isEditing) {
      dispatch(questionPathActions.setLastQuestion(actionType, currentQuestion));
      if (pendingAnswer) dispatch(questionPathActions.setLastAnswer(actionType, pendingAnswer));
    }
    dispatch(questionPathActions.setUserEditingQuestion(actionType, feedback !== undefined));
    if (feedback) steps.push(dispatch(questionPathActions.editQuestion(actionType, feedback)));
    dispatch(questionPathActions.setProcessing(false));
    await tryWaiting('edit', () => Promise.all(steps));
  };
}
