import { type ActionType, type EntryData, EntryDataType } from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName, isLookingBack } from '@/questionpath/state/QuestionPathState';
import { tryWaiting } from './tryWaiting';

/** To be called before the overview or another page takes the place of the question. */
export function leaveQuestion(
  actionType: ActionType,
  pendingAnswer: EntryData | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    dispatch(putAnswerAside(actionType, pendingAnswer));
    await tryWaiting('undoing an edit', () => dispatch(questionPathActions.undoRewind(actionType)));
    const { entryError, isSearchBarVisible } = getState().questionPath;
    if (entryError) dispatch(questionPathActions.setEntryError(false));
    if (!isSearchBarVisible) return;
    dispatch(questionPathActions.setSearchBarVisible(false));
    dispatch(questionPathActions.setQPCameraVisible(false));
    dispatch(questionPathActions.updateSearchText(''));
  };
}

/** Answers whose forms record each change at once. */
const kindsOfForms: readonly EntryDataType[] = [
  EntryDataType.Pallets,
  EntryDataType.ProductScan,
  EntryDataType.Problems,
  EntryDataType.ExtraInfo,
];

/**
 * Keeps the answer that the driver has begun at the question that waits. An earlier answer keeps a change only if its
 * form has recorded it already.
 */
export function putAnswerAside(actionType: ActionType, pendingAnswer: EntryData | undefined): AppThunk {
  return (dispatch, getState) => {
    const { forms, [getActionTypeName(actionType)]: path } = getState().questionPath;
    if (pendingAnswer && !isLookingBack(path)) {
      dispatch(questionPathActions.setLastAnswer(actionType, pendingAnswer));
    } else if (pendingAnswer && kindsOfForms.includes(pendingAnswer.type)) {
      const { currentForm, currentAnswer } = forms;
      // The comment that was typed last is not recorded yet.
      if (currentForm && currentAnswer?.formId) {
        void dispatch(questionPathActions.setFormFeedback(currentForm, currentAnswer));
      }
      void tryWaiting('change of an answer', () =>
        dispatch(questionPathActions.keepChange(actionType, pendingAnswer)),
      );
    }
    if (path.isUserEditingQuestion) dispatch(questionPathActions.setUserEditingQuestion(actionType, false));
  };
}
