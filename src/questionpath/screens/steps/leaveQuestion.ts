import type { ActionType, EntryData } from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName, isLookingBack } from '@/questionpath/state/QuestionPathState';
import { tryWaiting } from './tryWaiting';

/** Before the overview or another page takes the place of the question. */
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

/** A look back ends, a begun answer to the question that waits is kept. */
export function putAnswerAside(actionType: ActionType, pendingAnswer: EntryData | undefined): AppThunk {
  return (dispatch, getState) => {
    const path = getState().questionPath[getActionTypeName(actionType)];
    if (pendingAnswer && !isLookingBack(path)) {
      dispatch(questionPathActions.setLastAnswer(actionType, pendingAnswer));
    }
    if (path.isUserEditingQuestion) dispatch(questionPathActions.setUserEditingQuestion(actionType, false));
  };
}
