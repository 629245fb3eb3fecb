import type { ActionType, EntryData, QuestionPathTraverser } from 'questionpath';
import { steps } from '@/core/store/saving/steps';
import type { AppThunk } from '@/core/store/storeTypes';
import { answersOf } from '../module/answersOf';
import { getActionTypeName } from '../state/QuestionPathState';
import { questionPathAction } from '../state/questionPathAction';

/**
 * To be called before the driver's new answer to an earlier question is recorded. The office is told at once that the
 * later answers are void; an app that was ended before it had saved that would go on showing them. So it first saves
 * that they have to be given again, from the changed one on. The screen keeps them until the answer is recorded.
 */
export function saveChange(
  actionType: ActionType,
  traverser: QuestionPathTraverser,
  answer: EntryData,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { feedbacks, currentFeedback } = getState().questionPath[getActionTypeName(actionType)];
    const answers = answersOf(traverser);
    if (answers.feedbacks.length >= feedbacks.length) return;
    const isSameQuestion = currentFeedback?.entry.id === answers.nextQuestion?.id;
    dispatch(
      questionPathAction('answerQuestion', {
        actionType,
        ...answers,
        feedbacks,
        currentFeedback:
          currentFeedback && isSameQuestion ? currentFeedback.withAnswer(answer) : currentFeedback,
      }),
    );
    await steps.saveSoFar();
  };
}
